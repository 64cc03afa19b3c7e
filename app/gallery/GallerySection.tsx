import type { FunctionalComponent } from 'vue';

/** One group of blocks under its title. */
export const GallerySection: FunctionalComponent<{ title: string }> = ({ title }, { slots }) => (
  <div class="gallery-section">
    <h2 class="label">{title}</h2>
    {slots.default?.()}
  </div>
);
GallerySection.props = ['title'];

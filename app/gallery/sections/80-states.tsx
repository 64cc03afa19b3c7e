import { EmptyState, FailedRow } from '#app/look/SourceView';
import { GallerySection } from '../GallerySection';

export const StatesSection = () => (
  <GallerySection title="Leeg en mislukt">
    {() => (
      <>
        <EmptyState
          title="Dit schap is leeg"
          text="Zodra je een gesprek start met je collega komt deze hier tevoorschijn"
        />
        <FailedRow retry={() => new Promise((resolve) => setTimeout(resolve, 1500))} />
      </>
    )}
  </GallerySection>
);

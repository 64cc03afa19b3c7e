import { places } from '#app/platform/blocks/blocks';

type Place = 'left' | 'title' | 'badge' | 'content' | 'right';
export const rowSlots = places<Place>();

/** What both list rows draw; `button` makes its text one. A place that stays empty takes no room. */
export const rowContent = (slots: { [K in Place]?: () => unknown }, button = {}) => (
  <>
    <div class="row-left">{slots.left?.()}</div>
    <div class="row-main">
      <div class="row-text" {...button}>
        <div class="row-title">{slots.title?.()}</div>
        <div class="row-content">{slots.content?.()}</div>
      </div>
      <div class="row-badge">{slots.badge?.()}</div>
      <div class="row-right">{slots.right?.()}</div>
    </div>
  </>
);

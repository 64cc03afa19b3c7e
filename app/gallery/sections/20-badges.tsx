/*
 * Shows badges with one, two and three digits (3, 12 and 100), status labels, and both values of
 * `IsOnline`. The labels are plain spans styled by class; the last has `tag` alone and so shows
 * the look without a status.
 */
import { WB_OnlineOfline } from '#app/libraries/DOvuri_Pat/WB_OnlineOfline';
import { Badge } from '#app/look/Badge';
import { GallerySection } from '../GallerySection';

export const BadgesSection = () => (
  <GallerySection title="Badge en statuslabel">
    {() => (
      <>
        <div class="gallery-line">
          <Badge count={3} isRed />
          <Badge count={12} />
          <span class="tag tag-new">Nieuw</span>
          <span class="tag tag-accepted">Goedgekeurd</span>
          <span class="tag tag-rejected">Afgewezen</span>
          <span class="tag">Ingetrokken</span>
        </div>
        <div class="gallery-line">
          <Badge count={100} />
          <WB_OnlineOfline IsOnline />
          <WB_OnlineOfline IsOnline={false} />
        </div>
      </>
    )}
  </GallerySection>
);

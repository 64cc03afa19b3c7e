/*
 * Shows the two ways of waiting: placeholder rows when there is nothing to show yet, and an
 * overlay across content that is already there. Both stay up for good, as no loading takes place.
 */
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { SkeletonRows } from '#app/look/SourceView';
import { Icon } from '#app/platform/blocks/Icon';
import { GallerySection } from '../GallerySection';

/**
 * The section around the row is positioned `relative`, so an absolutely placed overlay inside it
 * measures itself against this section and not the whole page.
 */
export const LoadingSection = () => (
  <GallerySection title="Laden">
    {() => (
      <>
        <SkeletonRows count={1} />
        <div class="section" style={{ position: 'relative', padding: '12px 0' }}>
          <div class="section-content">
            <WB_ListItemContentRow>
              {{
                left: () => <WB_IconCircle>{{ icon: () => <Icon name="storefront" /> }}</WB_IconCircle>,
                title: () => 'VORA Zeist',
                content: () => 'Wonen',
                right: () => <Icon name="chevron_right" />,
              }}
            </WB_ListItemContentRow>
          </div>
          <WB_LoaderPageOverlay />
        </div>
      </>
    )}
  </GallerySection>
);

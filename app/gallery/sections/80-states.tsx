/*
 * Shows an empty list, a failed row with a slow retry, and a source that failed before anything
 * was fetched.
 */
import { EmptyState, FailedRow, SourceView } from '#app/look/SourceView';
import { ServerFailure } from '#app/platform';
import { GallerySection } from '../GallerySection';

/**
 * Made by hand, so the failed state appears without a request. Its `refresh` resolves at once and
 * changes nothing.
 */
const error = new ServerFailure('forbidden', 'Het bericht is niet meer beschikbaar.');

export const StatesSection = () => (
  <GallerySection title="Leeg en mislukt">
    {() => (
      <>
        <EmptyState
          title="Dit schap is leeg"
          text="Zodra je een gesprek start met je collega komt deze hier tevoorschijn"
        />
        <FailedRow retry={() => new Promise((resolve) => setTimeout(resolve, 1500))} />
        <SourceView source={{ isFetched: false, error, refresh: async () => {} }} />
      </>
    )}
  </GallerySection>
);

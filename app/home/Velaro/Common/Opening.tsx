import type { FunctionalComponent } from 'vue';
import { LoadingTextDots } from './LoadingTextDots';

/** What shows while the app fetches what a tapped notification is about. */
export const Opening: FunctionalComponent<{ what: string }> = ({ what }) => (
  <p class="opening">
    {what} openen
    <LoadingTextDots />
  </p>
);
Opening.props = ['what'];

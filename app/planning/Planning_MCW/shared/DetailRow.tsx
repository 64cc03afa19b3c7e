import type { FunctionalComponent } from 'vue';
import './shared.css';

/** One fact of a request under its label. */
export const DetailRow: FunctionalComponent<{ label: string }> = ({ label }, { slots }) => (
  <dl class="detail-row">
    <dt>{label}</dt>
    <dd>{slots.default?.()}</dd>
  </dl>
);
DetailRow.props = ['label'];

import type { FunctionalComponent } from 'vue';
import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Icon } from '#app/platform/blocks/Icon';

interface Props {
  icon: string;
  title: string;
  line?: string;
  Click?: () => unknown;
}

/** A row of the settings. At its right stands its content, such as a switch, or an arrow when it leads on. */
export const IconRow: FunctionalComponent<Props> = ({ icon, title, line, Click }, { slots }) => (
  <WB_ListItemContentRow_v2 Click={Click}>
    {{
      left: () => <WB_IconCircle>{{ icon: () => <Icon name={icon} /> }}</WB_IconCircle>,
      title: () => title,
      content: () => line,
      right: () => (slots.default ? slots.default() : Click && <Icon name="chevron_right" />),
    }}
  </WB_ListItemContentRow_v2>
);
IconRow.props = ['icon', 'title', 'line', 'Click'];

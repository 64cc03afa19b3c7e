import type { FunctionalComponent } from 'vue';
import { Badge } from '#app/look/Badge';
import { Icon } from '#app/platform/blocks/Icon';
import { isOnline } from '#app/platform/phone/network';
import { WB_IconCircle } from './WB_IconCircle';
import { WB_ListItemContentRow_v2 } from './WB_ListItemContentRow_v2';
import { WB_RadioButton } from './WB_RadioButton';

interface Props {
  title: string;
  icon?: string;
  line?: string;
  /** How much news waits behind it. */
  count?: number;
  /** Makes it one of several choices. */
  isChosen?: boolean;
  leavesApp?: boolean;
  /** It leads nowhere, and does what cannot be undone. */
  isFinal?: boolean;
  needsNetwork?: boolean;
  Click?: () => unknown;
}

/** A row of a menu. At its right stands its content, such as a switch, or else the sign of what a tap does. */
export const MenuRow: FunctionalComponent<Props> = (props, { slots }) => {
  const isUnavailable = props.needsNetwork && !isOnline();
  const row = isUnavailable
    ? { ...props, line: 'Alleen met verbinding', isFinal: false, Click: undefined }
    : props;
  const { title, icon, line, count, isFinal, Click } = row;
  // a choice has its button already: the marker
  const tap = props.isChosen === undefined ? { Click } : { onClick: () => Click?.() };
  return (
    <WB_ListItemContentRow_v2
      class={{ unavailable: isUnavailable, 'row-button': Click, 'row-plain': !icon && !line }}
      {...tap}
    >
      {{
        left: () =>
          icon && (
            <WB_IconCircle ExtendedClass={isFinal ? 'icon-circle-red' : ''}>
              {{ icon: () => <Icon name={icon} /> }}
            </WB_IconCircle>
          ),
        title: () => (isFinal ? <span class="row-action">{title}</span> : title),
        content: () => line,
        badge: () => <Badge count={count ?? 0} />,
        right: () => slots.default?.() ?? signOf(row),
      }}
    </WB_ListItemContentRow_v2>
  );
};
MenuRow.props = [
  'title',
  'icon',
  'line',
  'count',
  'isChosen',
  'leavesApp',
  'isFinal',
  'needsNetwork',
  'Click',
];

function signOf({ title, isChosen, leavesApp, isFinal, Click }: Props) {
  if (isChosen !== undefined) return <WB_RadioButton Label={title} IsSelected={isChosen} />;
  if (!Click || isFinal) return null;
  return leavesApp ? <Icon name="open_in_new" size={20} /> : <Icon name="chevron_right" />;
}

import type { FunctionalComponent } from 'vue';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { Icon } from '#app/platform/blocks/Icon';

interface Props {
  icon: string;
  title: string;
  chosen: string[];
  /** Stands there while nothing is chosen. */
  prompt?: string;
  /** Without it the row only tells. */
  open?: () => unknown;
  /** With it, each of several chosen things can be taken out. */
  remove?: (RowNum: number) => unknown;
}

/** A row of the form that opens a choice and tells what was chosen. */
export const ChoiceRow: FunctionalComponent<Props> = ({ icon, title, chosen, prompt, open, remove }) => {
  const chips = remove && chosen.length > 1;
  return (
    <div>
      <WB_ListItemContentRow_v2 Click={open}>
        {{
          left: () => (
            <span class="icon-circle">
              <Icon name={icon} />
            </span>
          ),
          title: () => title,
          content: () => (chips ? `${chosen.length} gekozen` : chosen.join(', ') || prompt),
          right: () => open && <Icon name="chevron_right" />,
        }}
      </WB_ListItemContentRow_v2>
      {chips && (
        <div class="post-edit-chips">
          {chosen.map((name, RowNum) => (
            <button type="button" aria-label={`${name} weghalen`} onClick={() => remove(RowNum)}>
              <span>
                {name}
                <Icon name="close" size={18} />
              </span>
            </button>
          ))}
        </div>
      )}
    </div>
  );
};
ChoiceRow.props = ['icon', 'title', 'chosen', 'prompt', 'open', 'remove'];

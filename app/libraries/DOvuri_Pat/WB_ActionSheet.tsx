// Shows one of the app's action sheets while the host's flag is up. The host lowers it on both events.
import { defineComponent } from 'vue';
import { Platform_IsiOS } from '#app/libraries/DOvuri_Lib/platform';
import { boolean, integer } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { closeActionSheet, showActionSheet } from '#app/platform/phone/actionSheet';
import { closeOldMessage } from '#app/platform/screens/messages';
import { ButtonRec, type LocalActionSheetCallerRec } from './records';
import { LocalActionSheetCaller } from './tables';

/** The phone's sheet answers 0 for its cancel button and when it is dismissed. */
export const ActionSheet_IsCancelled = (ButtonIndex: number): boolean => ButtonIndex < 1;

export const WB_ActionSheet = defineComponent({
  name: 'WB_ActionSheet',
  props: {
    ...inputs({ ActionSheetCallerId: integer, IsOpen: boolean }),
    Action: event<[number]>(),
    Cancel: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnParametersChanged() {
        if (own.IsOpen) return open();
      },
      OnDestroy() {
        if (shown) closeActionSheet();
        shown = undefined;
      },
    });
    /** The sheet that the user sees; another one takes its place and its answer. */
    let shown: symbol | undefined;

    async function open(): Promise<void> {
      const mine = Symbol();
      shown = mine;
      const id = own.ActionSheetCallerId;
      let answer = 0;
      try {
        const row = await LocalActionSheetCaller.first((q) => q.where('Id', '=', id));
        if (shown !== mine) return;
        answer = await ShowPopUp(row);
      } finally {
        // also when it cannot be shown: it opens again only once the host has lowered its flag
        if (shown === mine) {
          shown = undefined;
          const isCancelled = ActionSheet_IsCancelled(answer);
          if (!isCancelled) closeOldMessage();
          await (isCancelled ? raise(props.Cancel) : raise(props.Action, answer));
        }
      }
    }
    return () => null;
  },
});

/** Without readable texts there is nothing to choose: that counts as a cancel. */
async function ShowPopUp(row: LocalActionSheetCallerRec | undefined): Promise<number> {
  const options = row && optionsIn(Platform_IsiOS() ? row.iOSButtonLabels : row.AndroidButtonLabels);
  if (!options) return 0;
  return showActionSheet({
    title: row.Title,
    subtitle: row.Subtitle,
    options,
    destructive: row.DestructiveButton,
    cancel: row.CancelButton,
  });
}

function optionsIn(labels: string): string[] | undefined {
  try {
    return (JSON.parse(labels) as unknown[]).map((button) => ButtonRec.read(button).Label);
  } catch {
    return undefined;
  }
}

// The phone's sheet of choices; in the browser one in the app's look.

import { createApp, defineComponent, onMounted, ref } from 'vue';
import { sheetVeil } from '../blocks/sheetVeil';
import { closeOnBack, isNative } from './platform';
import { ActionSheet as PhoneSheet } from './plugins';

export interface SheetTexts {
  title: string;
  subtitle?: string;
  options: string[];
  /** Red, below the options; "" for none. */
  destructive?: string;
  cancel: string;
}

let closeShown = () => {};
/** The newest that is wanted: one that loads slowly may no longer be. */
let wanted: SheetTexts | undefined;
/** Closes a sheet that still shows; harmless when none does. */
export function closeActionSheet() {
  wanted = undefined;
  closeShown();
}

/** Answers the number of the pressed option, the destructive one last; 0 for cancel and for a dismissal. */
export async function showActionSheet(texts: SheetTexts): Promise<number> {
  const count = texts.options.length + (texts.destructive ? 1 : 0);
  const pressed = isNative()
    ? await nativeSheet(texts).catch(() => pageSheet(texts))
    : await pageSheet(texts);
  return pressed <= count ? pressed : 0;
}

let isNativeShown = false;

async function nativeSheet({ title, subtitle, options, destructive, cancel }: SheetTexts) {
  if (isNativeShown) return 0; // Android has one sheet, and ends the app when it is shown twice
  isNativeShown = true;
  try {
    const { index } = await PhoneSheet.showActions({
      title,
      message: subtitle,
      options: [
        ...options.map((option) => ({ title: option })),
        ...(destructive ? [{ title: destructive, style: 'DESTRUCTIVE' as const }] : []),
        { title: cancel, style: 'CANCEL' },
      ],
    });
    return index + 1;
  } finally {
    isNativeShown = false;
  }
}

async function pageSheet(texts: SheetTexts): Promise<number> {
  wanted = texts;
  const [{ ActionSheet }] = await Promise.all([
    import('vant/es/action-sheet'),
    import('vant/es/action-sheet/style'),
  ]);
  if (wanted !== texts) return 0;
  closeShown();
  const { title, subtitle, options, destructive, cancel } = texts;
  const actions = options.map((name) => ({ name }));
  if (destructive) actions.push({ name: destructive, color: 'var(--v-red)' } as { name: string });
  return new Promise((resolve) => {
    const show = ref(false);
    const place = document.body.appendChild(document.createElement('div'));
    const end = (pressed: number) => {
      leaveBackKey();
      show.value = false;
      resolve(pressed);
    };
    const leaveBackKey = closeOnBack(() => end(0));
    const Sheet = defineComponent({
      name: 'PhoneActionSheet',
      setup() {
        onMounted(() => {
          show.value = true; // now, so that it slides in
        });
        return () => (
          <ActionSheet
            show={show.value}
            actions={actions}
            cancelText={cancel}
            aria-label={title}
            overlayProps={sheetVeil}
            closeOnPopstate={false}
            onSelect={(_action: unknown, index: number) => end(index + 1)}
            onUpdate:show={(open: boolean) => void (open || end(0))}
            {...{ onClosed: remove }}
          >
            {{
              description: () => (
                <>
                  <strong>{title}</strong>
                  {subtitle && <p>{subtitle}</p>}
                </>
              ),
            }}
          </ActionSheet>
        );
      },
    });
    const app = createApp(Sheet);
    const remove = () => {
      app.unmount();
      place.remove();
    };
    closeShown = () => end(0);
    app.mount(place);
  });
}

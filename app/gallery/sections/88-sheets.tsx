/*
 * Renders a gallery section where a pull-to-refresh row, a switch, a calendar and a time picker
 * can be tried on local state. The Vant components are controlled: each draws the value that it is
 * given and reports a change through an event, which a handler here writes back. One ref names the
 * requested sheet, so the calendar and the time popup cannot both be open. The picked dates, the
 * picked time and the answer to the question are not kept.
 */
import { Calendar } from 'vant/es/calendar';
import 'vant/es/calendar/style';
import { Popup } from 'vant/es/popup';
import 'vant/es/popup/style';
import { PullRefresh } from 'vant/es/pull-refresh';
import 'vant/es/pull-refresh/style';
import { Switch } from 'vant/es/switch';
import 'vant/es/switch/style';
import { TimePicker } from 'vant/es/time-picker';
import 'vant/es/time-picker/style';
import { defineComponent, ref } from 'vue';
import { WB_ListItemContentRow } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Button } from '#app/look/Button';
import { showConfirm } from '#app/platform/phone/dialogs';
import { GallerySection } from '../GallerySection';

/** How Vant's components look here. */
export const SheetsSection = defineComponent({
  name: 'SheetsSection',
  setup() {
    const isOn = ref(true);
    const isRefreshing = ref(false);
    const shown = ref('');
    // Builds a handler instead of acting at once: show('date') runs during each render and changes
    // nothing until the returned function is called by the click.
    const show = (what: string) => () => {
      shown.value = what;
    };
    // One handler ends both sheets, on confirming as well as on closing. It takes no parameters,
    // so the dates, the time or the new show value that Vant passes along are dropped.
    const close = show('');
    // The value arrives as unknown, so anything but a strict true counts as off.
    const setOn = (value: unknown) => {
      isOn.value = value === true;
    };
    const setRefreshing = (value: boolean) => {
      isRefreshing.value = value;
    };
    // PullRefresh has already set isRefreshing to true when this runs. Without the reset after
    // 1000 ms its loading state would stay on.
    const refresh = () => setTimeout(() => setRefreshing(false), 1000);
    return () => (
      <GallerySection title="Schuiven, schakelen en kiezen">
        {() => (
          <>
            <PullRefresh
              modelValue={isRefreshing.value}
              onUpdate:modelValue={setRefreshing}
              onRefresh={refresh}
            >
              {() => (
                <WB_Section HasMarginTop={false}>
                  {{
                    content: () => (
                      <WB_ListItemContentRow>
                        {{
                          title: () => 'Meldingen van de chat',
                          content: () => 'Trek deze rij omlaag om te vernieuwen',
                          right: () => (
                            <Switch
                              modelValue={isOn.value}
                              onUpdate:modelValue={setOn}
                              aria-label="Meldingen van de chat"
                            />
                          ),
                        }}
                      </WB_ListItemContentRow>
                    ),
                  }}
                </WB_Section>
              )}
            </PullRefresh>
            <div class="buttons" style={{ margin: '8px 12px' }}>
              <Button kind="secondary" onClick={show('date')}>
                {() => 'Datum'}
              </Button>
              <Button kind="secondary" onClick={show('time')}>
                {() => 'Tijd'}
              </Button>
              <Button kind="secondary" onClick={() => showConfirm('Wil je dit bericht verwijderen?')}>
                {() => 'Vraag'}
              </Button>
            </div>
            <Calendar
              show={shown.value === 'date'}
              type="range"
              firstDayOfWeek={1}
              onConfirm={close}
              onUpdate:show={close}
            />
            <Popup show={shown.value === 'time'} position="bottom" round onUpdate:show={close}>
              {() => <TimePicker title="Van" onConfirm={close} onCancel={close} />}
            </Popup>
          </>
        )}
      </GallerySection>
    );
  },
});

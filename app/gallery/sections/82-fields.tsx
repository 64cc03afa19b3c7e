/*
 * Shows the form controls, most of them wired to local state so that they respond to a tap. The
 * state lives in `setup` and is read in the render function, which makes Vue redraw the section
 * after a change. Controls report a choice through a callback and get the new value back as a
 * prop. Those without a callback, such as the second time field and the switches, show one fixed
 * state.
 */
import { defineComponent, reactive, ref } from 'vue';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_RadioButton } from '#app/libraries/DOvuri_Pat/WB_RadioButton';
import { WB_ResizeTextArea } from '#app/libraries/DOvuri_Pat/WB_ResizeTextArea';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { Avatar } from '#app/look/Avatar';
import { DateField } from '#app/look/DateField';
import { Field } from '#app/look/Field';
import { SearchField } from '#app/look/SearchField';
import { Segments } from '#app/look/Segments';
import { Switch } from '#app/look/Switch';
import { TimeField } from '#app/look/TimeField';
import { Icon } from '#app/platform/blocks/Icon';
import { GallerySection } from '../GallerySection';

/**
 * Ids count from 1: index 0 gives `{ Id: 1, Label: 'Hele dag' }` and 'Periode' gets 3.
 */
const spans = ['Hele dag', 'Deel van de dag', 'Periode'].map((Label, i) => ({ Id: i + 1, Label }));
/**
 * Just the second option has a `Count`, so the segments are seen with and without a number.
 */
const feeds = [
  { Id: 1, Label: 'Winkel' },
  { Id: 2, Label: 'Communicatie', Count: 2 },
];
/**
 * The position in this list is the key to `ticked`, so the two must keep the same order and
 * length.
 */
const colleagues = ['Emre Yildiz', 'Lotte Kuiper'];

export const FieldsSection = defineComponent({
  name: 'FieldsSection',
  setup() {
    // Starts on the middle option, 'Deel van de dag', because the ids in `spans` start at 1.
    const span = ref(2);
    // The date and time fields each write their own key with `Object.assign`. The object itself
    // stays the same, so it remains reactive and the other value is kept. The end time beside it
    // is fixed at 12:30 with a fixed error text: picking a start of 12:00 doesn't clear it.
    const moment = reactive({ date: '2025-12-19', time: '13:00:00' });
    const feed = ref(1);
    // Counts from 0, unlike `span` and `feed`, since it holds the index of a row. The first row is
    // thus chosen at the start.
    const chosen = ref(0);
    // Emre starts ticked and Lotte doesn't.
    const ticked = reactive([true, false]);
    // Takes the new state first and the row second, the order in which `CheckboxChanged` is typed
    // to call it. A tap on the row calls it too, with the opposite of the stored value: for Lotte,
    // `tick(true, 1)`.
    const tick = (isSelected: boolean, i: number) => {
      ticked[i] = isSelected;
    };
    const chooseSpan = (id: number) => {
      span.value = id;
    };
    const chooseFeed = (id: number) => {
      feed.value = id;
    };
    // Storing one index is what makes the choice exclusive: choosing 1 makes `chosen.value === 0`
    // false for the other row in the same redraw.
    const choose = (id: number) => {
      chosen.value = id;
    };
    // The text area and `WB_ResizeTextArea` are tied by the id `gallery-area` alone. Change it in
    // one place and it has to change in the other.
    return () => (
      <GallerySection title="Velden en keuzes">
        {() => (
          <>
            <Segments options={feeds} chosen={feed.value} onChoose={chooseFeed} />
            <div style={{ height: '8px' }} />
            <Segments options={spans} chosen={span.value} onChoose={chooseSpan} />
            <DateField label="Datum" value={moment.date} onPick={(date) => Object.assign(moment, { date })} />
            <div class="fields">
              <TimeField label="Van" value={moment.time} onPick={(time) => Object.assign(moment, { time })} />
              <TimeField label="Tot" value="12:30:00" error="De eindtijd ligt voor de begintijd" />
            </div>
            <Field label="Toelichting (mag je overslaan)">
              {() => <textarea id="gallery-area" value="Kerstmusical op school van mijn dochter." />}
            </Field>
            <WB_ResizeTextArea TextAreaId="gallery-area" maxRowToGrow={8} />
            <p class="note">
              <Icon name="info_outline" size={20} />
              Je leidinggevende ziet je aanvraag pas nadat je die in de volgende stap verstuurt.
            </p>
            <SearchField label="Zoek op naam" />
            <WB_Section>
              {{
                content: () =>
                  colleagues.map((name, i) => (
                    <WB_ListItemContentRow_v2 key={name} Click={() => tick(!ticked[i], i)}>
                      {{
                        left: () => <Avatar Name={name} />,
                        title: () => name,
                        // The box holds no state here: it is drawn from `ticked[i]`, so it follows
                        // a tap on the row as well. The name is repeated as its label.
                        right: () => (
                          <WB_CheckBox
                            Label={name}
                            IsSelected={ticked[i]}
                            RowIdentifier={i}
                            CheckboxChanged={tick}
                          />
                        ),
                      }}
                    </WB_ListItemContentRow_v2>
                  )),
              }}
            </WB_Section>
            <WB_Section>
              {{
                // Row and radio button both end in `choose` with the same index, so it makes no
                // difference which reports the tap; choosing the same row twice leaves the state
                // as it was.
                content: () =>
                  ['1 uur', 'Tot morgen'].map((title, i) => (
                    <WB_ListItemContentRow_v2 key={title} Click={() => choose(i)}>
                      {{
                        title: () => title,
                        right: () => (
                          <WB_RadioButton
                            Label={title}
                            IsSelected={chosen.value === i}
                            RowIdentifier={i}
                            Click={choose}
                          />
                        ),
                      }}
                    </WB_ListItemContentRow_v2>
                  )),
              }}
            </WB_Section>
            <div class="checkbox-line">
              <WB_CheckBox IsSelected Label="Stuur een notificatie" />
              <span>Stuur een notificatie naar de ontvangers van het bericht.</span>
            </div>
            <div class="checkbox-line">
              <Switch aria-label="Aan" checked />
              <Switch aria-label="Uit" />
              <Switch aria-label="Niet te wijzigen" checked disabled />
            </div>
          </>
        )}
      </GallerySection>
    );
  },
});

/*
 * Lists one alert switch for each kind of conversation or event, under a shared title. The
 * constant table gives the order, the icon and the title; the setting itself is looked up in the
 * props by the first entry of each line. Saving is left to the row that is drawn for it.
 */
import { defineComponent } from 'vue';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { boolean, text } from '#app/platform';
import { inputs } from '#app/platform/blocks/blocks';
import { UserFeatureSettingRec as Setting } from '#app/users/DoNotDisturb_CS/records';
import { WB_AlertFeature } from './WB_AlertFeature';

/**
 * The first entry is both the row's key and the name of a prop, so it must match the props below
 * exactly. "as const" keeps these names as literal types, which lets the compiler check
 * props[feature].
 */
const features = [
  ['OneOnOne', 'person', 'Gesprekken met één collega'],
  ['Group', 'group', 'Groepen'],
  ['Channel', 'campaign', 'Kanalen'],
  ['Planning', 'calendar_today', 'Planning'],
  ['Reactions', 'chat_bubble', 'Reacties op je berichten'],
] as const;

export const WB_AlertsOnFeatures = defineComponent({
  name: 'WB_AlertsOnFeatures',
  props: inputs({
    OneOnOne: Setting,
    Group: Setting,
    Channel: Setting,
    Planning: Setting,
    Reactions: Setting,
    IsOnline: boolean,
    ApplicationId: text,
  }),
  setup: (props) => () => (
    <WB_Section HasTitle>
      {{
        title: () => 'Meldingen voor',
        // For 'Group' this reads props.Group and draws the row 'Groepen' with the icon 'group'.
        content: () =>
          features.map(([feature, Icon, Title]) => (
            <WB_AlertFeature
              key={feature}
              UserFeatureSetting={props[feature]}
              Title={Title}
              Icon={Icon}
              IsOnline={props.IsOnline}
              ApplicationId={props.ApplicationId}
            />
          )),
      }}
    </WB_Section>
  ),
});

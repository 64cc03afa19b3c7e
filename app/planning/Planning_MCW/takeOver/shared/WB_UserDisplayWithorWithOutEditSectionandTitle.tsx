import { defineComponent } from 'vue';
import { text } from '#app/platform';
import { event, inputs } from '#app/platform/blocks/blocks';
import { UserDisplayStrRec } from '../../records';
import { DetailSection } from '../../shared/DetailSection';
import { PersonRow } from './PersonRow';

/** One person: with a title in a section of its own, which offers a change while the host listens. */
export const WB_UserDisplayWithorWithOutEditSectionandTitle = defineComponent({
  name: 'WB_UserDisplayWithorWithOutEditSectionandTitle',
  props: { ...inputs({ UserDisplayStr: UserDisplayStrRec, Title: text }), Event_EditUser: event() },
  setup(props) {
    const row = () => <PersonRow person={props.UserDisplayStr} />;
    return () =>
      props.Title ? (
        <DetailSection title={props.Title} Edit={props.Event_EditUser}>
          {row}
        </DetailSection>
      ) : (
        row()
      );
  },
});

/*
 * Offers the step to the manager once HasUsers is true, and until then explains in a message what
 * the applicant is waiting for. A click merely raises the event; the host does the sending.
 * Offline the button stays visible but is disabled.
 */
import { defineComponent } from 'vue';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { Button } from '#app/look/Button';
import { boolean } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';

export const WB_ShiftRequestSendToManager = defineComponent({
  name: 'WB_ShiftRequestSendToManager',
  props: { ...inputs({ HasUsers: boolean }), Event_SentToManager: event() },
  setup(props) {
    const { raise } = useBlock(props);
    return () =>
      props.HasUsers ? (
        <Button disabled={!isOnline()} onClick={() => raise(props.Event_SentToManager)}>
          {() => 'Indienen bij leidinggevende'}
        </Button>
      ) : (
        <WB_IconMessage
          Message="Zodra een collega beschikbaar is, kun je het verzoek indienen bij je leidinggevende."
          MaterialIconNameId="info_outline"
        />
      );
  },
});

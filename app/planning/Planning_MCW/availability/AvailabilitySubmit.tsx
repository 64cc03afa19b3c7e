import { defineComponent } from 'vue';
import { failureText, mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { Button } from '#app/look/Button';
import { AvailabilityRec } from '#app/planning/Planning_MCS/records';
import { Wrapper_CreateOrUpdateAvailability } from '#app/planning/Planning_MCS/requestActions';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { ExtraAvailabilityInputError, Screen_ValidateInputs } from './checks';

/** The button that checks an availability and saves it. */
export const AvailabilitySubmit = defineComponent({
  name: 'AvailabilitySubmit',
  props: {
    ...inputs({ Availability: AvailabilityRec }),
    Saved: event(),
    SaveError: event<[ErrorMessage: string]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    /** The server may have it although its answer got lost: sent again it tells its Id, and the next one replaces it. */
    let sent: Parameters<typeof Wrapper_CreateOrUpdateAvailability>[0] | undefined;
    async function save(wish: AvailabilityRec) {
      const before = sent && (await Wrapper_CreateOrUpdateAvailability(sent));
      const next = { ...wish, AvailabilityId: before?.AvailabilityId_Updated || wish.Id };
      sent = next;
      return Wrapper_CreateOrUpdateAvailability(next);
    }
    async function OnClick_Save() {
      try {
        Screen_ValidateInputs(own.Availability);
        mustBeAccepted(await save(own.Availability), ExtraAvailabilityInputError);
      } catch (error) {
        // also whoever has gone back must not take it for saved
        return props.SaveError?.(await failureText('AvailabilitySubmit', error));
      }
      await raise(props.Saved);
    }
    return () => (
      <Button disabled={!isOnline()} onClick={OnClick_Save}>
        {() => 'Doorgeven'}
      </Button>
    );
  },
});

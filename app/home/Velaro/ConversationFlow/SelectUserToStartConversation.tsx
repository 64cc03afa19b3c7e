/*
 * Drives the contact chooser through its steps for a new conversation or for an existing group.
 * The current step lives here: the chooser reports a change, the new value goes back to it as an
 * input, and the header title and icon follow. The back handler walks the same steps in reverse
 * before it leaves the screen.
 */
import { defineComponent, ref } from 'vue';
import { ConversationStartViewType as Step } from '#app/chat/Chatting_MCS/staticLists';
import { WB_ChooseContactFromList } from '#app/chat/Chatting_MCW/chooser/WB_ChooseContactFromList';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { longInteger } from '#app/platform';
import { inputs, useBlock } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { navigateBack, Transition, takeBackAsKey } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { CONST_DesktopApplicationName } from '../constants';
import { variables } from '../variables';
import { toConversation, toConversationList, useOwnConversation } from './ways';

/** Starts a conversation, or with `ConversationId` changes a group: it holds the chooser's step and the way back. */
export const SelectUserToStartConversation = defineComponent({
  name: 'SelectUserToStartConversation',
  props: inputs({ ConversationId: longInteger }),
  setup(props) {
    const { own } = useBlock(props, {
      // The test is a function because the step changes later. It reads two constants declared
      // further down, so it must not be called before setup has passed them.
      OnInitialize: (): void => takeBackAsKey(() => ConversationStartViewTypeId.value !== firstStep),
    });
    // a notification may have opened a group of another store
    const StoreId = own.ConversationId
      ? useOwnConversation(own.ConversationId)
      : () => variables.SelectedStoreID;
    // An existing group has no start step: it begins at its members, and that is also where going
    // back leaves the screen.
    const firstStep = own.ConversationId ? Step.selectGroupMembers : Step.startConversation;
    const ConversationStartViewTypeId = ref<number>(firstStep);

    function Handler_OnConversationStartViewTypeChanged(step: number) {
      ConversationStartViewTypeId.value = step;
    }
    // The order of the tests matters. From the group name both modes return to the members. There
    // an existing group, say 12, goes back to conversation 12, whereas a new one goes to the start
    // step and leaves with the next press. Testing the members step before ConversationId would
    // take an existing group to a start step it never had.
    function Handler_BackButton() {
      const step = ConversationStartViewTypeId.value;
      if (step === Step.selectGroupName)
        return Handler_OnConversationStartViewTypeChanged(Step.selectGroupMembers);
      if (own.ConversationId) return toConversation(own.ConversationId, Transition.slideFromLeft);
      if (step === Step.selectGroupMembers)
        return Handler_OnConversationStartViewTypeChanged(Step.startConversation);
      navigateBack();
    }
    const Handler_ConversationCreated = (id: number) => toConversation(id, Transition.default);
    const Handler_ConnectionError = () => toConversationList(Transition.slideFromRight);

    const header = () => (
      <HeaderFullLayout>
        {{
          headerLeft: () => (
            <MenuIcon
              IsSymbolACross={ConversationStartViewTypeId.value === Step.startConversation}
              BackButtonHasDifferentBehavior
              BackButton={Handler_BackButton}
            />
          ),
          title: () => Step.row(ConversationStartViewTypeId.value)?.Label,
        }}
      </HeaderFullLayout>
    );
    // For an existing group the store id is 0 until its row is read, and the chooser is not made
    // before then.
    const content = () =>
      StoreId() > 0 && (
        <WB_ChooseContactFromList
          StoreId={StoreId()}
          IsOnline={isOnline()}
          ConversationId={own.ConversationId}
          ConversationStartViewTypeId={ConversationStartViewTypeId.value}
          DesktopApplicationId={CONST_DesktopApplicationName()}
          ConversationStartViewTypeChanged={Handler_OnConversationStartViewTypeChanged}
          ConversationCreated={Handler_ConversationCreated}
          ConnectionError={Handler_ConnectionError}
        />
      );
    return () => <Layout BackButtonPressed={Handler_BackButton}>{{ header, content }}</Layout>;
  },
});

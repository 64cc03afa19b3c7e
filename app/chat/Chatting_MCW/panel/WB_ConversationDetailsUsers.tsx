/*
 * Lists the members of a conversation with their departments, a mark for admins and a message for
 * whoever is away. The members come from `membersOf` and can be drawn at once; the texts come from
 * the server afterwards and are joined to them by user id. Both are kept as separate sources, so a
 * failed request for texts leaves the list standing.
 */
import { computed, defineComponent } from 'vue';
import { askAgain } from '#app/libraries/DOvuri_Lib/failures';
import { WB_IconMessage } from '#app/libraries/DOvuri_Pat/WB_IconMessage';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { SkeletonRows } from '#app/look/SourceView';
import { boolean, currentUserId, integer, longInteger } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import type { ConversationDetailsUsersRec } from '../records';
import { PersonRow } from './PersonRow';
import { membersOf } from './queries';
import { GetOutOfOfficeTexts as fetchTexts } from './serverActions';
import { WB_DisplayAdmin } from './WB_DisplayAdmin';

/** The members of a conversation as the phone holds them; who of them is away, the server adds. */
export const WB_ConversationDetailsUsers = defineComponent({
  name: 'WB_ConversationDetailsUsers',
  props: inputs({ ConversationId: longInteger, IsOnline: boolean, Refresh: integer }),
  setup(props) {
    const { own, later } = useBlock(props, {
      // The arrow function puts off the lookup of the source, which is declared only below this
      // call.
      OnParametersChanged: (): unknown => GetLocalConversationUsersByConversationId.refresh(),
    });
    const GetLocalConversationUsersByConversationId = useSource([], () => membersOf(own.ConversationId), {
      // Offline this ends at `own.IsOnline` and no texts are asked for; the members are still
      // shown. A failed request goes to `askAgain`.
      after: (): unknown =>
        own.IsOnline && GetOutOfOfficeTexts.refresh().catch(askAgain(later, GetOutOfOfficeTexts.refresh)),
    });
    // On demand, because it is the member list's `after` that starts it. Until an answer comes,
    // `fetchTexts.outputs()` serves as the data.
    const GetOutOfOfficeTexts = useSource(
      fetchTexts.outputs(),
      () => fetchTexts({ ConversationId: own.ConversationId }),
      {
        onDemand: true,
      },
    );
    // Somebody without an entry gets an empty text, for which `row` draws no message. With two
    // entries for one user the first counts.
    const textOf = (UserId: number) =>
      GetOutOfOfficeTexts.data.UserOutOfOfficeMessageList.find((one) => one.UserId === UserId)
        ?.OutOfOfficeMessage ?? '';
    // Computed from both sources, so it follows either one: a member first appears with an empty
    // `OutOfOfficeMessage` and gets the text when the server has answered.
    const ConversationDetailsUsersList = computed<ConversationDetailsUsersRec[]>(() =>
      GetLocalConversationUsersByConversationId.data.map(
        ({ LocalConversationUser: member, LocalUser: user }) => ({
          UserId: member.LocalUserId,
          Name: user.Name,
          BinaryData: user.BinaryData,
          DepartmentChannels: user.DepartmentChannels,
          OutOfOfficeMessage: textOf(member.LocalUserId),
          IsAdmin: member.IsAdmin,
        }),
      ),
    );

    return () => {
      const { isFetched, error } = GetLocalConversationUsersByConversationId;
      // An error ends the waiting as well; otherwise the placeholder would stay for good after a
      // failed read.
      if (!isFetched && !error)
        return (
          <div class="comes-first">
            <SkeletonRows />
          </div>
        );
      const members = ConversationDetailsUsersList.value;
      // No members, whether there are none or reading them failed, means no section, not even a
      // title.
      if (members.length === 0) return null;
      const title = () => (members.length === 1 ? '1 deelnemer' : `${members.length} deelnemers`);
      return <WB_Section HasTitle>{{ title, content: () => members.map(row) }}</WB_Section>;
    };
  },
});

/**
 * The key ties a row to its user, so when the list changes Vue moves the row along with its member
 * instead of reusing it for another. It relies on a user being in the list once.
 */
const row = (member: ConversationDetailsUsersRec) => (
  <PersonRow key={member.UserId} person={member} isUser={member.UserId === currentUserId()}>
    {{
      below: () =>
        member.OutOfOfficeMessage && (
          <WB_IconMessage
            Message={member.OutOfOfficeMessage}
            MaterialIconNameId="bedtime"
            ExtendedClass="member-away"
          />
        ),
      right: () => member.IsAdmin && <WB_DisplayAdmin />,
    }}
  </PersonRow>
);

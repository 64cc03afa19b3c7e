import { computed, reactive, ref } from 'vue';
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { plain, useSource } from '#app/platform/blocks/blocks';
import type { UserShortInfoRec } from '../../Chatting_MCS/records';
import type { ConversationUser_DisplayRec } from '../records';
import { GetFullUsers_ConversationParticipants as fetchColleagues } from './serverActions';

type Colleague = ConversationUser_DisplayRec;

export const shortInfoOf = (colleague: Colleague): UserShortInfoRec => ({
  LocalUserId: colleague.UserId,
  UserDisplayName: colleague.Name,
  UserAvatar: colleague.BinaryData,
  MimeType: colleague.MimeType,
  DepartmentChannels: colleague.DepartmentChannels,
});

/** The colleagues that the server offers: those that the search finds, and those that are chosen. */
export function useColleagues(own: { StoreId: number; ConversationId: number; IsOnline: boolean }) {
  const source = useSource(
    fetchColleagues.outputs(),
    () => fetchColleagues({ StoreId: own.StoreId, ConversationId: own.ConversationId }),
    // in a group that is being changed a later answer would turn the user's marks round
    { onDemand: !own.IsOnline, live: !own.ConversationId },
  );
  const all = computed(() => plain(source.data).ConversationUser_DisplayList);
  const SearchKeyword = ref('');
  /** Users whose mark is no longer the server's. */
  const flipped = reactive(new Set<number>());
  const selected = computed(() =>
    all.value.filter((one) => one.IsInConversation_Selected !== flipped.has(one.UserId)),
  );

  return {
    source,
    SearchKeyword,
    selected,
    found: computed(() => {
      const fits = (Text: string) => Filter_ConditionFormat({ Text, Keyword: SearchKeyword.value });
      return all.value.filter(({ Name, DepartmentChannels }) => fits(Name) || fits(DepartmentChannels));
    }),
    toggle: (UserId: number) => flipped.delete(UserId) || flipped.add(UserId),
    forgetChoice: () => flipped.clear(),
    isChanged: () => flipped.size > 0,
    /** What saving the choice changes in the conversation. */
    changes: () => ({
      UserShortInfoList: selected.value.filter((one) => !one.IsInConversation_Original).map(shortInfoOf),
      UserIdsToDeleteList: all.value
        .filter((one) => one.IsInConversation_Original && !selected.value.includes(one))
        .map((one) => one.UserId),
    }),
  };
}

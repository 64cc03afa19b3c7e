// What somebody needs who starts a conversation or changes a group: the colleagues, and a place for the picture.
import { randomUUID } from 'node:crypto';
import { UserShortInfoRec } from '#app/chat/Chatting_MCS/records';
import {
  GenerateGUID,
  GetConversationById,
  GetFullUsers_ConversationParticipants,
  TemporaryBlobWrapper_CreateImageAndThumbnail,
  User_GetUserShortInfoForClient,
} from '#app/chat/Chatting_MCW/chooser/serverActions';
import { byName } from '#app/libraries/DOvuri_Lib/texts';
import { Refusal, serve, signedIn } from '../core/actions';
import { mustBeAllowedPicture } from '../libraries/pictures';
import { type Person, peopleBy } from '../users/people';
import { storeFor } from '../users/stores';
import { UserStore } from '../users/tables';
import { handOverPicture } from './groupPictures';
import { memberOf, membersNow } from './members';
import { TemporaryBlob } from './tables';

serve(GenerateGUID, signedIn, () => ({ SessionGUID: randomUUID() }));

serve(GetConversationById, signedIn, async ({ ConversationId }, { userId }) => {
  // Without a conversation there is nothing to check or look up, so the answer is empty; otherwise
  // memberOf refuses those who are not in it.
  if (!ConversationId) return {};
  const { conversation } = await memberOf(ConversationId, userId);
  return { ConversationTypeId: conversation.ConversationTypeId, ConversationName: conversation.Name };
});

/**
 * The person may be missing, as a lookup in the map can find nothing; spreading undefined adds no
 * fields, and the named ones are then undefined.
 */
const shortInfoOf = (person?: Person) =>
  UserShortInfoRec({
    ...person,
    LocalUserId: person?.Id,
    UserDisplayName: person?.Name,
    UserAvatar: person?.BinaryData,
  });

serve(User_GetUserShortInfoForClient, signedIn, async (_, { userId }) => ({
  UserShortInfo: shortInfoOf((await peopleBy([userId])).get(userId)),
}));

serve(GetFullUsers_ConversationParticipants, signedIn, async ({ StoreId, ConversationId }, caller) => {
  const storeId = await storeFor(caller, StoreId);
  // Has to come before the members are read, as the marks in the answer tell who is in the
  // conversation. Id 0 stands for one that does not exist yet.
  if (ConversationId) await memberOf(ConversationId, caller.userId);
  const members = new Set((await membersNow(ConversationId)).map(({ UserId }) => UserId));
  const staff = await UserStore.rows((q) => q.where('StoreId', '=', storeId));
  const people = await peopleBy(staff.map(({ UserId }) => UserId));
  // The caller is taken from the same map before the filter drops them from the list. The first
  // letter is a whole code point, so a character of two UTF-16 units is not cut in half, and an
  // empty name gives an empty letter.
  return {
    UserShortInfo: shortInfoOf(people.get(caller.userId)),
    ConversationUser_DisplayList: [...people.values()]
      .filter(({ Id, IsActive }) => IsActive && Id !== caller.userId)
      .sort(byName(({ Name }) => Name))
      .map((person) => ({
        ...person,
        UserId: person.Id,
        FirstLetter: ([...person.Name][0] ?? '').toUpperCase(),
        IsInConversation_Original: members.has(person.Id),
        IsInConversation_Selected: members.has(person.Id),
      })),
  };
});

serve(TemporaryBlobWrapper_CreateImageAndThumbnail, signedIn, async (given, { userId }) => {
  const { File, SessionGUID, ConversationId } = given;
  // A group still to be started has no administrators, so with id 0 anyone signed in may hand over
  // a picture.
  if (ConversationId && !(await memberOf(ConversationId, userId)).member.IsAdmin)
    throw new Refusal('Alleen een beheerder kan deze groep wijzigen.');
  // An empty file is how the client says that the picture must go.
  if (File.FileContent.length === 0) {
    // one that was handed over before would be taken all the same
    await TemporaryBlob.delete({ SessionGUID, UserId: userId });
    return { IsImageToBeDeleted: true };
  }
  // Throws for a picture that is not allowed, so it must come before the picture is stored.
  await mustBeAllowedPicture(File.FileContent);
  await handOverPicture(userId, SessionGUID, File.FileContent);
  return {};
});

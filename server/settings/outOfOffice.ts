// What colleagues read with somebody who is not to be disturbed. It ends when that ends.
import { type DateTime, dateTime, integer, now, record, text } from '#app/platform';
import {
  GetOutOfOfficeNotification,
  OutOfOfficeMessageType_GetLabelById,
} from '#app/settings/Velaro_UserManagement_MCW/serverActions';
import type { UserOutOfOfficeMessageRec } from '#app/users/OutofOffice_CS/records';
import { longestOwnMessage, OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { table, type Within } from '../core/database';

/**
 * Keyed by user alone, so there is one message for each user and a new one replaces the old.
 */
const OutOfOffice = table(
  'OutOfOffice',
  record('OutOfOffice', { UserId: integer, MessageTypeId: integer, ManualText: text, Until: dateTime }),
  { key: ['UserId'] },
);

/**
 * Nothing here deletes a message when it ends; reading skips it instead. The comparison is strict,
 * so a message is already over at the very moment of `Until`.
 */
const inForce = (userIds: readonly number[]) =>
  OutOfOffice.rows((q) => q.where('UserId', 'in', userIds).where('Until', '>', now()));
/**
 * An unknown type gives an empty label, which `setOutOfOffice` relies on to refuse it.
 */
const labelOf = (MessageTypeId: number) => OutOfOfficeMessageType.row(MessageTypeId)?.Label ?? '';

/** The messages of those among these users who have one now. */
export const outOfOfficeTexts = async (userIds: readonly number[]): Promise<UserOutOfOfficeMessageRec[]> =>
  (await inForce(userIds)).map(({ UserId, MessageTypeId, ManualText }) => ({
    UserId,
    OutOfOfficeMessage: ManualText || labelOf(MessageTypeId),
  }));

/** Empty for somebody who has no message now. */
export const outOfOfficeOf = async (userId: number): Promise<string> =>
  (await outOfOfficeTexts([userId]))[0]?.OutOfOfficeMessage ?? '';

export interface OwnMessage {
  MessageTypeId: number;
  /** Counts with the type `manual` only. */
  ManualText: string;
}

/**
 * Must run inside the caller's transaction, since the message has to stand or fall with the mute
 * whose end it takes as `Until`.
 */
export async function setOutOfOffice(UserId: number, message: OwnMessage, Until: DateTime, within: Within) {
  const { MessageTypeId } = message;
  // Covers the manual type too: each type needs a row with a label in the static list.
  if (!labelOf(MessageTypeId)) throw new Refusal('Kies welk bericht je collega’s zien.');
  const isManual = MessageTypeId === OutOfOfficeMessageType.manual;
  // Text sent along with a ready-made type is dropped. If it were stored, `outOfOfficeTexts` would
  // show it in place of the label, as it prefers any text that isn't empty.
  const ManualText = isManual ? message.ManualText.trim() : '';
  // Only spaces count as nothing written, because the text was trimmed first.
  if (isManual && !ManualText) throw new Refusal('Schrijf je eigen bericht, of kies een ander.');
  // Measured after trimming, so spaces around the text don't count, and a text of exactly the
  // longest length passes.
  if (ManualText.length > longestOwnMessage)
    throw new Refusal(`Je bericht mag hoogstens ${longestOwnMessage} tekens lang zijn.`);
  await OutOfOffice.createOrUpdate({ UserId, MessageTypeId, ManualText, Until }, within);
}

export const clearOutOfOffice = (UserId: number, within: Within) => OutOfOffice.delete({ UserId }, within);

serve(GetOutOfOfficeNotification, signedIn, async (_, { userId }) => {
  // The key allows one row at most; `present` is undefined when there is no message or it has
  // ended.
  const [present] = await inForce([userId]);
  return {
    IsSwitchedOn: present !== undefined,
    OutOfOfficeNotifications: OutOfOfficeMessageType.rows.map(({ Id, Label }) => {
      // Without a message in force this compares with undefined, so no type is selected and every
      // text is empty.
      const IsSelected = Id === present?.MessageTypeId;
      return {
        OutOfOfficeMessageTypeId: Id,
        Label,
        IsSelected,
        ManualText: IsSelected ? present.ManualText : '',
      };
    }),
  };
});

// Answers an empty label for an unknown type rather than refusing.
serve(OutOfOfficeMessageType_GetLabelById, signedIn, ({ MessageTypeId }) => ({
  Label: labelOf(MessageTypeId),
}));

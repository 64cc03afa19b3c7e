// The messages of one conversation, as the server has them. A long past comes in pieces, the newest first, and each is
// stored by itself: after a break the next call goes on from there.
import { type DateTime, nullDateTime } from '#app/platform';
import { inTurn } from '#app/platform/turns';
import { storeAnswer } from './answers';
import { tellSynced } from './arrivals';
import * as server from './serverActions';
import { LocalConversationMarker } from './tables';

export interface OneConversation {
  ConversationId: number;
  ApplicationId: string;
  DesktopApplicationId: string;
  MonitoringGUID?: string;
  FlowType?: number;
}

/** So many messages come at once: few of a conversation that is not here yet, so that they show soon. */
export const pieces = { first: 100, next: 500 };

const waiting = new Map<number, Promise<boolean>>();

/**
 * Brings what has changed, and if that is much only its newest messages: answers whether older ones are left. One call
 * for a conversation runs at a time, and all who ask meanwhile share the next.
 */
export function bringMessages(conversation: OneConversation): Promise<boolean> {
  const id = conversation.ConversationId;
  const shared = waiting.get(id);
  if (shared) return shared;
  const mine = inTurn(`messages of conversation ${id}`, () => {
    waiting.delete(id);
    return bringPiece(conversation);
  });
  waiting.set(id, mine);
  // at a logout it may not have had its turn
  mine.catch(() => waiting.get(id) === mine && waiting.delete(id));
  return mine;
}

const markerOf = (ConversationId: number) =>
  LocalConversationMarker.firstOrEmpty((q) => q.where('Id', '=', ConversationId));

async function bringPiece(conversation: OneConversation): Promise<boolean> {
  const marker = await markerOf(conversation.ConversationId);
  const { CompleteUntil, NewestFrom, NewestUntil } = marker;
  const MaxRecords = marker.Id ? pieces.next : pieces.first;
  const wish = { IsServerMoment: true, MaxRecords, NewestFrom, NewestUntil };
  const isCut = await bringMessagesSince(conversation, CompleteUntil, wish, { marker });
  // none are left of a conversation that has gone meanwhile
  return isCut && (await markerOf(conversation.ConversationId)).NewestFrom > nullDateTime;
}

/** What has changed since a date-time, by the phone's own clock unless the wish says otherwise. */
export async function bringMessagesSince(
  conversation: OneConversation,
  LastSynchronizationDateTime: DateTime,
  wish = { IsServerMoment: false, MaxRecords: 0, NewestFrom: nullDateTime, NewestUntil: nullDateTime },
  call: Parameters<typeof storeAnswer>[1] = {},
): Promise<boolean> {
  const { LocalConversationList, ...answer } = await server.SyncConversationMessages({
    MonitoringGUID: '',
    FlowType: 0,
    ...conversation,
    LastSynchronizationDateTime,
    ...wish,
  });
  // one by one, so that what the user does waits in the store for one at most
  await inTurn('messages of conversations', () =>
    storeAnswer({ ...answer, LocalConversations: LocalConversationList }, call),
  );
  if (answer.LocalConversationMessages.length > 0) tellSynced(conversation.ConversationId);
  return answer.NewestFrom > nullDateTime;
}

/** The conversations whose older messages are still to come. */
export const partlyHere = async (): Promise<number[]> =>
  (await LocalConversationMarker.rows((q) => q.where('NewestFrom', '>', nullDateTime))).map((row) => row.Id);

/** From this moment on no message is missing between those that are here; the null date when none is. */
export async function gaplessFrom(ConversationId: number): Promise<DateTime> {
  const { CompleteUntil, NewestFrom } = await markerOf(ConversationId);
  return NewestFrom > CompleteUntil ? NewestFrom : nullDateTime;
}

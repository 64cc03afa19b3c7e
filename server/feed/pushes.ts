// What phones hear about the feed. Most of it only brings an open screen up to date.
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { notToBeDisturbed } from '../core/doNotDisturb';
import { sendPush } from '../core/pushes';
import { readersOf } from './readers';
import type { Post } from './tables';

type Kind =
  | 'feed_PostCreate'
  | 'feed_PostLike'
  | 'feedPostComment_Create'
  | 'feedPostComment_Delete'
  | 'feed_PostCreationConfigurationChange';

export const feedData = (kind: Kind, PostId: number, StoreId: number) => ({
  ModuleTypeId: ModuleType.feed,
  PushNotificationTypeId: PushNotificationType[kind],
  Attribute1: PostId || '',
  Attribute2: StoreId,
  StoreId,
});

interface Alert {
  /** Whom it is shown to; it stays silent for the others. */
  to(userId: number): boolean;
  /** The feature that these people can mute. */
  featureCode: string;
  Title: string;
  Text: string;
}

/** Tells everybody who sees a post, or those in one of its stores, and its author. */
export async function tellAbout(kind: Kind, post: Post, alert?: Alert, onlyStoreId = 0) {
  const { Id, CreatedBy, StoreId: home } = post;
  const readers = await readersOf(post);
  if (![...readers.values()].some((ids) => ids.includes(CreatedBy)))
    readers.set(home, [...(readers.get(home) ?? []), CreatedBy]);
  const alerted = new Set<number>();
  for (const [StoreId, userIds] of readers) {
    const concerned = userIds.filter((id) => !onlyStoreId || StoreId === onlyStoreId || id === CreatedBy);
    const muted = alert ? await notToBeDisturbed(concerned, alert.featureCode) : new Set();
    const shown = concerned.filter((id) => alert?.to(id) && !muted.has(id) && !alerted.has(id));
    for (const id of shown) alerted.add(id);
    const data = feedData(kind, Id, StoreId);
    const Deeplink = `/Velaro/PostDetail?PostId=${Id}&IsNotify=1`;
    if (shown.length) sendPush(shown, { Title: alert?.Title, Text: alert?.Text, Deeplink }, data);
    const others = concerned.filter((id) => !shown.includes(id));
    if (others.length) sendPush(others, { IsSilent: true }, data);
  }
}

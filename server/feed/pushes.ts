// What phones hear about the feed. Most of it only brings an open screen up to date.
import { ModuleType, PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { notToBeDisturbed } from '../core/doNotDisturb';
import { sendPush } from '../core/pushes';
import { type Reader, readersOf } from './readers';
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

export interface Alert {
  /** Whom it is shown to; it stays silent for the others. */
  to(reader: Reader): boolean;
  /** The feature that these people can mute. */
  featureCode: string;
  Title: string;
  Text: string;
  /** The post is not on the store's feed yet. */
  isWaiting?: boolean;
}

/** Tells everybody who sees a post, once for each store of theirs; or only those in some stores, and its author. */
export async function tellAbout(kind: Kind, post: Post, alert?: Alert, onlyIn?: number[]) {
  // it leads through a screen that first goes to a store where the post is
  const Deeplink = `/Velaro/PushNotificationBroker?PostId=${post.Id}${alert?.isWaiting ? '&IsWaiting=true' : ''}`;
  const alerted = new Set<number>();
  for (const [StoreId, readers] of await readersOf(post)) {
    const concerned = readers.filter(
      ({ userId }) => !onlyIn || onlyIn.includes(StoreId) || userId === post.CreatedBy,
    );
    const meant = concerned.filter((reader) => alert?.to(reader)).map(({ userId }) => userId);
    const muted = alert && (await notToBeDisturbed(meant, alert.featureCode));
    const shown = meant.filter((id) => !muted?.has(id) && !alerted.has(id));
    for (const id of shown) alerted.add(id);
    const data = feedData(kind, post.Id, StoreId);
    if (shown.length) sendPush(shown, { Title: alert?.Title, Text: alert?.Text, Deeplink }, data);
    const others = concerned.map(({ userId }) => userId).filter((id) => !shown.includes(id));
    if (others.length) sendPush(others, { IsSilent: true }, data);
  }
}

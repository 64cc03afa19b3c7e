// A post is announced when it begins to show, which may be long after it was written.
import { PostType } from '#app/feed/Feed_MCS/staticLists';
import { now } from '#app/platform';
import { featureCodes } from '../core/doNotDisturb';
import { everyHour } from '../core/upkeep';
import { nameIn, peopleBy } from '../users/people';
import { type Alert, tellAbout } from './pushes';
import { Post, PostStore } from './tables';

const hour = 3_600_000;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Tells people about the posts that show since the last time, and comes back for the next one. */
export async function announcePosts() {
  const waiting = await Post.rows((q) =>
    q.where('IsAnnounced', '=', false).where('IsDraft', '=', false).orderBy('VisibleFrom'),
  );
  const moment = now();
  for (const post of waiting.filter(({ VisibleFrom }) => VisibleFrom <= moment)) {
    if (await Post.update({ IsAnnounced: true }, { Id: post.Id, IsAnnounced: false })) await announce(post);
  }
  await announceInAddedStores();
  const next = waiting.find(({ VisibleFrom }) => VisibleFrom > moment);
  const wait = next ? Date.parse(next.VisibleFrom) - Date.now() : hour;
  clearTimeout(timer);
  // what comes later than an hour is found by then
  if (wait < hour) timer = setTimeout(announcePosts, wait).unref();
}
everyHour(announcePosts);

async function announceInAddedStores() {
  for (const { PostId, StoreId } of await PostStore.rows((q) => q.where('IsToBeAnnounced', '=', true))) {
    const isFirst = await PostStore.update(
      { IsToBeAnnounced: false },
      { PostId, StoreId, IsToBeAnnounced: true },
    );
    const post = isFirst && (await Post.first((q) => q.where('Id', '=', PostId)));
    if (post) await announce(post, [StoreId]);
  }
}

/** A post that waits for a store alerts those who decide about it; any other its audience, if the author wants. */
async function announce(post: Post, onlyIn?: number[]) {
  const { CreatedBy, Title, Text, IsToSendFeed } = post;
  const isWaiting = post.PostTypeId === PostType.iCTCommunication;
  const alert: Alert = {
    to: ({ userId, isManager }) => userId !== CreatedBy && (isWaiting ? isManager : IsToSendFeed),
    featureCode: featureCodes.ALL_FeatureCode,
    Title: isWaiting ? 'Een bericht wacht op plaatsing' : nameIn(await peopleBy([CreatedBy]), CreatedBy),
    Text: Title || Text.slice(0, 200),
    isWaiting,
  };
  await tellAbout('feed_PostCreate', post, alert, onlyIn);
}

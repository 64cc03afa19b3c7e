// A post is announced when it begins to show, which may be long after it was written.
import { now } from '#app/platform';
import { featureCodes } from '../core/doNotDisturb';
import { everyHour } from '../core/upkeep';
import { nameIn, peopleBy } from '../users/people';
import { tellAbout } from './pushes';
import { Post } from './tables';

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
  const next = waiting.find(({ VisibleFrom }) => VisibleFrom > moment);
  const wait = next ? Date.parse(next.VisibleFrom) - Date.now() : hour;
  clearTimeout(timer);
  // what comes later than an hour is found by then
  if (wait < hour) timer = setTimeout(announcePosts, wait).unref();
}
everyHour(announcePosts);

async function announce(post: Post) {
  const { CreatedBy, Title, Text, IsToSendFeed } = post;
  const author = nameIn(await peopleBy([CreatedBy]), CreatedBy);
  await tellAbout('feed_PostCreate', post, {
    to: (userId) => IsToSendFeed && userId !== CreatedBy,
    featureCode: featureCodes.ALL_FeatureCode,
    Title: author,
    Text: Title || Text.slice(0, 200),
  });
}

// A store that has been posting for years, for the measures of the news.
import type { Page } from 'playwright-core';
import {
  PostAttachmentType,
  PostContentType,
  PostSharingOption,
  PostSharingStatus,
  PostType,
} from '#app/feed/Feed_MCS/staticLists';
import { Post, PostAttachment, PostLike, PostSharing, PostStore } from '#server/feed/tables';
import { demoStores, demoUsers } from '#server/users/demo';
import { comeIn } from '../e2e/people';
import type { Bench } from './harness';
import { withOwnServer } from './ownServer';

const { jamila, daan, peter, emre, ruben } = demoUsers;
const StoreId = demoStores.utrecht;
const count = 5000;

interface FullFeed {
  address: string;
  /** Somebody of Utrecht alone, signed in and on the news. */
  enter(name: string): Promise<Page>;
}

/** Runs a measure on a server of its own, where 5,000 older posts lie behind those of the demonstration. */
export const withFullFeed = <T>({ phone }: Bench, take: (feed: FullFeed) => Promise<T>): Promise<T> =>
  withOwnServer(addPosts, (address) => {
    async function enter(name: string) {
      const page = await phone();
      await page.goto(address);
      await comeIn(page, name);
      return page;
    }
    return take({ address, enter });
  });

/** Four a day, each with three Vorjes; one in three has a picture, and one in twenty came from ICT. */
async function addPosts() {
  const posts = Array.from({ length: count }, (_, i) => {
    const at = new Date(Date.now() - (60 + i) * 6 * 3_600_000).toISOString();
    const isICT = i % 20 === 0;
    return Post.rec({
      Id: 1000 + i,
      Title: `Bericht ${i + 1}`,
      Text: 'De levering staat in het magazijn, wie helpt met uitpakken? '.repeat(1 + (i % 4)),
      PostTypeId: isICT ? PostType.iCTCommunication : PostType.storeInternal,
      PostContentTypeId: PostContentType.message,
      CreatedBy: isICT ? ruben : [jamila, daan, peter, emre][i % 4],
      ...{ StoreId, CreatedOn: at, UpdatedOn: at, VisibleFrom: at, IsAnnounced: true },
    });
  });
  const PostSharingStatusId = PostSharingStatus.posted;
  await Post.createOrUpdateAll(posts);
  await PostStore.createOrUpdateAll(
    posts.map(({ Id, VisibleFrom }) =>
      PostStore.rec({ PostId: Id, StoreId, PostSharingStatusId, OrderDateTime: VisibleFrom }),
    ),
  );
  const audience = { PostSharingOptionId: PostSharingOption.store, PostSharingEntityId: StoreId };
  await PostSharing.createOrUpdateAll(
    posts.map(({ Id }) => PostSharing.rec({ PostId: Id, ...audience, PostSharingStatusId })),
  );
  await PostLike.createOrUpdateAll(
    posts.flatMap(({ Id }) =>
      [jamila, peter, emre].map((CreatedBy) => PostLike.rec({ PostId: Id, StoreId, CreatedBy })),
    ),
  );
  // the name stands in the address, so that each is fetched on its own
  const picture = await PostAttachment.first((q) =>
    q.where('PostAttachmentTypeId', '=', PostAttachmentType.image).orderBy('Id'),
  );
  await PostAttachment.createOrUpdateAll(
    posts
      .filter((_, i) => i % 3 === 0)
      .map(({ Id }) => PostAttachment.rec({ ...picture, Id: 0, PostId: Id, FileName: `foto-${Id}.jpg` })),
  );
}

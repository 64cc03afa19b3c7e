// What the card in the feed and the post on its own page have in common, beside their drawing.
import { computed, type ExtractPropTypes } from 'vue';
import { PostContentRec } from '#app/feed/Feed_MCS/shownRecords';
import { boolean, text } from '#app/platform';
import { event, inputs, useSource } from '#app/platform/blocks/blocks';

export const twinProps = {
  ...inputs({ IsPostDetail: boolean, IsOnline: boolean, ApplicationId: text, DesktopApplicationId: text }),
  GoToDetail: event(),
  SetFocusOnInput: event(),
  GoToLikeDetail: event<[PostId: number, TotalLikesCount: number]>(),
  ClickPostOptions: event(),
  PostLiked: event<[PostId: number]>(),
  /** The server refused what the user did with the post, which may have changed or gone. */
  Refused: event<[PostId: number]>(),
  FileLoading: event(),
  FileLoadFinished: event(),
  FileErrorOpening: event(),
};

type Twin = ExtractPropTypes<typeof twinProps>;
/** Those of a block's inputs and events that it hands on to the drawing. */
export const twinOf = (props: Twin): Partial<Twin> =>
  Object.fromEntries(Object.entries(props).filter(([name]) => name in twinProps));

/** What hangs on a post: as it came along with the post, until the block's own call has answered. */
export function useContent(given: () => PostContentRec, fetch: () => Promise<Partial<PostContentRec>>) {
  const GetFilesAndImages = useSource(PostContentRec(), async () => PostContentRec(await fetch()), {
    onDemand: true,
  });
  return {
    GetFilesAndImages,
    /** The answer is mostly what came along: then nothing is drawn again. */
    content: computed<PostContentRec>((former) => {
      const content = GetFilesAndImages.isFetched ? GetFilesAndImages.data : given();
      return former && PostContentRec.equal(former, content) ? former : content;
    }),
  };
}

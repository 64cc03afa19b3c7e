/*
 * Runs the feed's plain functions on small hand-made records and compares what they return,
 * without calling a server or drawing a screen. Several tests pass the result of one call into the
 * next, so the order of their lines matters: a store choice becomes requests that are then merged,
 * and a list of attachments grows before rows are taken out. The constants at the top serve the
 * permission test alone; the other tests build their own input. The last two tests concern the
 * records themselves: how they are copied, compared and written.
 */
import { expect, test } from 'vitest';
import { nullDateTime } from '#app/platform';
import { chooseOption } from '../Survey_MCS/options';
import { OptionUserStrRec } from '../Survey_MCS/records';
import { addAttachment, removeAttachment } from './attachments';
import {
  mergeStoreRequests,
  searchRows,
  storeMode,
  storeRequests,
  tickChannels,
  wholeStoreChoice,
} from './audience';
import { audienceLine, canChangePost, postDate } from './postRules';
import {
  DepartmentSelectionStrRec,
  PostEditStrRec,
  PostSharingRequestStrRec,
  PostSharingStrRec,
  PostVideoAttachment2Record,
  StoreStrRec,
} from './records';
import { PostStr_DetailsRec } from './shownRecords';
import { PostSharingOption, PostSharingRequestTypeId, PostType } from './staticLists';

/**
 * Neither number is 0, because 0 is the `CreatedBy` of the unsaved post in the first row below.
 */
const [me, other] = [1, 2];
const { storeInternal, iCTCommunication, headquarterCommunication } = PostType;

// Each row is a label, a post, `IsManager` and the expected answer. One's own post may be changed
// whatever its type, while being a manager opens a colleague's `storeInternal` post but not one
// from `headquarterCommunication`.
test.each([
  ['a new one', { Id: 0, PostTypeId: iCTCommunication, CreatedBy: 0 }, false, true],
  ['one’s own', { Id: 5, PostTypeId: headquarterCommunication, CreatedBy: me }, false, true],
  ['a colleague’s', { Id: 5, PostTypeId: storeInternal, CreatedBy: other }, false, false],
  ['a colleague’s, as manager', { Id: 5, PostTypeId: storeInternal, CreatedBy: other }, true, true],
  [
    'head office’s, as manager',
    { Id: 5, PostTypeId: headquarterCommunication, CreatedBy: other },
    true,
    false,
  ],
])('may the user change %s', (_, post, IsManager, answer) => {
  expect(canChangePost(post, { UserId: me, IsAdmin: false, IsManager })).toBe(answer);
});

test('the head of a post: its date and whom it is for', () => {
  const [early, late] = ['2026-03-01T08:00:00.000Z', '2026-03-02T08:00:00.000Z'];
  const dates = { Post_CreatedOn: early, Post_VisibleFrom: late };
  // The later of the two dates wins whichever field holds it, so 2 March comes out both times.
  // With both dates null the result is the null date.
  expect(postDate(dates)).toBe(late);
  expect(postDate({ Post_CreatedOn: late, Post_VisibleFrom: early })).toBe(late);
  expect(postDate(PostStr_DetailsRec())).toBe(nullDateTime);

  const { store, role, conversation } = PostSharingOption;
  // Roles and channels are always filled in, so only the two options can decide which text comes
  // out. A missing second option becomes 0.
  const line = (...options: number[]) =>
    audienceLine({
      PostSharing_OptionId: options[0],
      PostSharing_OptionId_2: options[1] ?? 0,
      PostSharing_Roles: 'Beheerders',
      PostSharing_Channels: 'Kassa',
    });
  // A role beside the store narrows the line to the role names, but a conversation beside it does
  // not. When the conversation comes first, its channel names win over the role.
  expect([line(store), line(store, role), line(store, conversation), line(conversation, role)]).toEqual([
    'De hele winkel',
    'Beheerders',
    'De hele winkel',
    'Kassa',
  ]);
});

test('a choice of stores takes the place of the former one and leaves other requests', () => {
  const { allStores, storeSelection } = PostSharingRequestTypeId;
  const request = (PostSharingRequestTypeId: number) =>
    PostSharingRequestStrRec({ PostSharingRequestTypeId });
  const chosen = [12, 7].map((StoreId) => StoreStrRec({ StoreId }));
  // The 3 is the post's identifier. The stores keep the order in which they were chosen, so 12 and
  // 7 become "12,7" and are not sorted.
  const requests = storeRequests(storeMode(chosen), chosen, 3);
  expect(requests).toMatchObject([
    { PostId: 3, PostSharingRequestTypeId: storeSelection, EntityIds: '12,7' },
  ]);
  // The former `allStores` request goes although the new one is a `storeSelection`: both types
  // count as the one store choice. Types 8 and 9 keep their order, and the new request comes last.
  const merged = mergeStoreRequests([request(8), request(allStores), request(9)], requests);
  expect(merged).toEqual([request(8), request(9), ...requests]);
  // No chosen store means all of them, and so does an empty row with `StoreId` 0, even next to
  // stores 12 and 7.
  expect([storeMode([]), storeMode([...chosen, StoreStrRec()])]).toEqual(['All', 'All']);
  expect(wholeStoreChoice({ StoreId: 4, PostId: 0 })).toMatchObject({
    PostSharingStrList: [{ PostSharingEntityId: 4, EntityName: 'De hele winkel' }],
    PostSharingRequestsList: [{ Id: 0, PostId: 0, PostSharingRequestTypeId: allStores }],
  });
});

test('a store does not tick the channel with the same number', () => {
  const entry = (PostSharingOptionId: number, PostSharingEntityId: number) =>
    PostSharingStrRec({ PostSharingOptionId, PostSharingEntityId });
  const rows = [3, 4, 5].map((ConversationId) => ({
    ConversationStr: { ConversationId },
    IsSelected: ConversationId === 5,
  }));
  // Row 3 stays unticked because the 3 in the audience is a store. Row 4 is ticked by its
  // conversation entry, and row 5 keeps the tick it had although the audience does not name it.
  const audience = [entry(PostSharingOption.store, 3), entry(PostSharingOption.conversation, 4)];
  expect(tickChannels(rows, audience).map(({ IsSelected }) => IsSelected)).toEqual([false, true, true]);
});

test('searching hides rows and leaves their ticks', () => {
  const rows = ['Abc', 'xAB', 'Wonen'].map((DepartmentName) =>
    DepartmentSelectionStrRec({ DepartmentName, IsSelected: true }),
  );
  // A true here needs both flags, so it also shows that a visible row kept its tick. Matching
  // ignores case and looks anywhere in the name: "aB" finds "Abc" and "xAB".
  const shown = (keyword: string) =>
    searchRows(rows, keyword, (row) => [row.DepartmentName]).map(
      ({ Show, IsSelected }) => Show && IsSelected,
    );
  expect(shown('aB')).toEqual([true, true, false]);
  expect(shown('')).toEqual([true, true, true]);
});

test('a list of attachments is empty or ends with one tile', () => {
  const one = addAttachment([], { TemporaryBlobId: 1 });
  const two = addAttachment(one, { PostAttachmentId: 1 });
  expect(two.map((row) => [row.TemporaryBlobId, row.PostAttachmentId, row.IsAddAttachment])).toEqual([
    [1, 0, false],
    [0, 1, false],
    [0, 0, true],
  ]);
  // With a third argument the new row goes directly in front of that row, which stays in the list:
  // blob 2 lands before blob 1.
  const cropped = addAttachment(two, { TemporaryBlobId: 2 }, one[0]);
  expect(cropped.map((row) => row.TemporaryBlobId)).toEqual([2, 1, 0, 0]);
  // A `TemporaryBlobId` other than 0 decides alone: the stored attachment 1 stays here, and the
  // unknown blob 9 below removes nothing. Only with 0 does `PostAttachmentId` count. Taking out
  // the last real row takes the tile along.
  expect(removeAttachment(two, { TemporaryBlobId: 1, PostAttachmentId: 1 })).toEqual([two[1], two[2]]);
  expect(removeAttachment(two, { TemporaryBlobId: 0, PostAttachmentId: 1 })).toEqual([two[0], two[2]]);
  expect(removeAttachment(two, { TemporaryBlobId: 9, PostAttachmentId: 1 })).toEqual(two);
  expect(removeAttachment(one, { TemporaryBlobId: 1, PostAttachmentId: 0 })).toEqual([]);
});

test('of the options of a poll the last tapped one is chosen', () => {
  const options = [1, 2].map((Order) => OptionUserStrRec({ OptionId: Order * 10, Order }));
  // An option is tapped by its `Order` and reported by its `OptionId`: 1 gives 10, and 2 gives 20.
  const first = chooseOption(options, 1);
  const second = chooseOption(first.SurveyOptions, 2);
  expect(second.SurveyOptions.map(({ IsSelected }) => IsSelected)).toEqual([false, true]);
  expect([first.SelectedOption, second.SelectedOption]).toEqual([10, 20]);
});

test('an untouched post equals its copy, and a changed audience does not', () => {
  const post = PostEditStrRec({ PostSharingStrList: [PostSharingStrRec()] });
  const copy = PostEditStrRec.copy(post);
  expect(PostEditStrRec.equal(post, copy)).toBe(true);
  // The change is made inside a nested row, so it would also reach `post`, and the two would stay
  // equal, if the copy shared its list rows.
  copy.PostSharingStrList[0].EntityName = 'Kassa';
  expect(PostEditStrRec.equal(post, copy)).toBe(false);
});

test('a video travels under the name of its wrapper', () => {
  // The key is the wrapper's third argument, not its first, `PostVideoAttachment`.
  const written = PostVideoAttachment2Record.write(PostVideoAttachment2Record());
  expect(Object.keys(written as object)).toEqual(['PostVideoAttachment2']);
});

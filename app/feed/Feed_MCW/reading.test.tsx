// @vitest-environment happy-dom
// The feed and a post in a page, against a server that answers as each test wants.
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type Component, defineComponent, ref } from 'vue';
import { AttachmentStrRec } from '#app/feed/Feed_MCS/records';
import {
  PostCommentStrRec,
  PostContentRec,
  PostStr_ForSessionUserRec,
} from '#app/feed/Feed_MCS/shownRecords';
import { FeedViewType, PostContentType, PostSharingStatus, PostType } from '#app/feed/Feed_MCS/staticLists';
import {
  OS_KOVA_Employee,
  OS_KOVA_ICT_Communication,
  OS_KOVA_Manager,
} from '#app/libraries/DOvuri_Lib/roles';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { CommunicationFailure, nullDateTime, type Role } from '#app/platform';
import { readAgain } from '#app/platform/blocks/readAgain';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { readSession } from '#app/platform/calls/session';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { WB_Comments } from './detail/WB_Comments';
import { WB_PostWriteComment } from './detail/WB_PostWriteComment';
import { feedOf, forgetFeed } from './list/memory';
import { type FeedCommands, WB_Feed } from './list/WB_Feed';
import { WB_SurveyDetail } from './poll/WB_SurveyDetail';
import { WB_PostFeedItem } from './post/WB_PostFeedItem';
import { Survey_ConvertNumberToLetter } from './texts';
import { WB_CreatePostIcon } from './WBFlowPostEdit/WB_CreatePostIcon';

// Vitest moves `vi.mock` above the imports, so the blocks get these modules already replaced.
// Tests compare this fixed text with `messageShown()` when a failure brings no text from the
// server.
vi.mock('#app/libraries/DOvuri_Lib/settings', () => ({
  LocalGeneralSetting_GetGenericErrorMessage: async () => 'Er ging iets mis.',
}));
vi.mock('#app/libraries/DOvuri_Lib/files', async (original) => ({
  ...(await original<object>()),
  // No document opens in these tests; the one about 'Plan.pdf' depends on that.
  AzureBlobStorage_OpenFile: async () => ({ Result: false }),
}));
vi.mock('#app/platform/store/store', async (original) => ({
  ...(await original<object>()),
  // Only `joined` is replaced, by an empty list; the rest of the module stays real.
  joined: async () => [],
}));
// everything is in sight, and tells so once
vi.stubGlobal(
  'IntersectionObserver',
  class {
    /**
     * `observe` tells at once, inside the call itself. The set keeps a callback that observes the
     * same element again from going round for ever.
     */
    private readonly seen = new Set<Element>();
    constructor(readonly tell: (entries: object[]) => void) {}
    observe(target: Element) {
      if (this.seen.has(target)) return;
      this.seen.add(target);
      this.tell([{ target, isIntersecting: true, boundingClientRect: { height: 1 } }]);
    }
    disconnect() {}
  },
);

/**
 * What a test can lay down for an action: fixed outputs, an error, or a function of the inputs
 * that were sent. The promise from `held` fits as well, since it is an object.
 */
type Answer = object | Error | ((inputs: Record<string, unknown>) => object);
let answers: Record<string, Answer>;
let calls: string[];
useTransport(async (_method, path, body) => {
  // The pattern is greedy and cuts up to the last `Action`, `ScreenDataSet` or slash, so a path
  // that ends in `/DataActionGetSurvey` gives `GetSurvey`. An action with one of those words
  // inside its own name would be cut short too.
  const name = path.replace(/.*(Action|ScreenDataSet|\/)/, '');
  // Noted before the answer is looked up, so calls that fail or still wait are counted as well.
  calls.push(name);
  // An action without an entry succeeds with no outputs, so a test lists only the answers that
  // matter to it.
  const answer = answers[name] ?? {};
  const outputs = await (typeof answer === 'function' ? answer(JSON.parse(body!).inputs) : answer);
  // Comes after the await, so an error can be laid down directly, returned by a function or given
  // later through `held`.
  if (outputs instanceof Error) throw outputs;
  return { status: 200, text: JSON.stringify({ outputs }) };
});
/** An answer that waits until the test gives it. */
function held(name: string) {
  // The executor of a promise runs at once, so `give` is already the real resolver when it is
  // returned; the empty function only gives it a type.
  let give = (_outputs: object) => {};
  // The entry stays after it has been given: later calls to the same action get those outputs
  // immediately, until the test sets something else.
  answers[name] = new Promise<object>((resolve) => (give = resolve));
  return give;
}

const me = 7;
async function signInAs({ identity }: Role) {
  // The role comes in through the ordinary session call, so `answers` must exist before this runs.
  answers.session = { UserId: me, Roles: [identity] };
  await readSession();
}
/**
 * Only sends the browser's event; blocks must listen to it to notice a change.
 */
const network = (isThere: boolean) => dispatchEvent(new Event(isThere ? 'online' : 'offline'));

let page: ReturnType<typeof showBlock> | undefined;
beforeEach(async () => {
  // Emptied before the sign-in, which writes an answer and adds a call of its own. That is why
  // tests filter `calls` by name instead of counting them all.
  [answers, calls] = [{}, []];
  await signInAs(OS_KOVA_Employee);
});
afterEach(() => {
  page?.end();
  page = undefined;
  closeMessage();
  forgetFeed();
  // Several tests end offline, and this state lies outside the page that was just ended; the next
  // test must begin with a network.
  network(true);
});

/** The server answers at once: after this turn of the loop everything that can happen has happened. */
const settled = () => new Promise((resolve) => setTimeout(resolve));
/**
 * `IsOnline` is true unless the inputs say otherwise, because they are spread after it. `page`
 * remembers only the last block shown, so a test that shows two at once has to end the first one
 * itself.
 */
async function show(block: Component, inputs: object, events: string[] = []) {
  page = showBlock(block, { inputs: { IsOnline: true, ...inputs }, events });
  await settled();
  return page;
}
const texts = (selector: string) => [...document.querySelectorAll(selector)].map((one) => one.textContent);
const controls = () => [...document.querySelectorAll<HTMLElement>('button, label')];
/**
 * The `aria-label` goes first, so buttons with only an icon can be found as well.
 */
const nameOf = (control: HTMLElement) => control.getAttribute('aria-label') ?? control.textContent;
/**
 * Takes the first control whose name contains the text. If there is none, the `!` does not help:
 * the next line throws and the test fails there.
 */
async function tap(name: string) {
  const control = controls().find((one) => nameOf(one).includes(name))!;
  // For a label the input inside it is clicked, otherwise the button itself.
  (control.querySelector('input') ?? control).click();
  await settled();
}

/**
 * The id also makes the date: post 9 is of 9 March, so a higher id is a newer post. Ids must have
 * one digit, since 10 would give the day `010`; a later date has to be passed in `more`.
 */
const post = (Post_Id: number, more: Partial<PostStr_ForSessionUserRec> = {}) =>
  PostStr_ForSessionUserRec({
    Post_Id,
    Post_Title: `Bericht ${Post_Id}`,
    PostTypeId: PostType.storeInternal,
    Post_OrderDateTime: `2026-03-0${Post_Id}T09:00:00.000Z`,
    ...more,
  });
/**
 * Gives the same posts whatever date is asked for, unlike `pagesOf`.
 */
const pageOf = (ids: number[], MoreOnServer = false) => ({
  SessionUserPostsStrList: ids.map((id) => post(id)),
  MoreOnServer,
});
/** A store whose posts come two by two. */
const pagesOf =
  (inStore: () => PostStr_ForSessionUserRec[]) =>
  ({ MaximumUpdatedOn }: Record<string, unknown>) => {
    // `nullDateTime` asks for the first page. The dates can be compared as text because they share
    // one ISO form.
    const older = inStore().filter(
      ({ Post_OrderDateTime }) =>
        MaximumUpdatedOn === nullDateTime || Post_OrderDateTime < `${MaximumUpdatedOn}`,
    );
    // The store must list its newest post first. With 9 to 5 the answers are 9 and 8, then 7 and
    // 6, both with more to come, and then 5 as the last.
    return { SessionUserPostsStrList: older.slice(0, 2), MoreOnServer: older.length > 2 };
  };
const fromICT = (PostSharingStatusId: number) => ({
  PostTypeId: PostType.iCTCommunication,
  PostSharingStatusId,
});
const waiting = fromICT(PostSharingStatus.waitingToBePosted);
const titles = () => texts('.feed-post-title');

// the feed

const Feed = ref<FeedCommands>();
const FeedScreen = defineComponent(() => () => (
  <WB_Feed ref={Feed} FeedViewTypeId={FeedViewType.storeFeed} />
));
/**
 * Goes straight to the feed's own command through the ref, which is filled only while `FeedScreen`
 * is mounted.
 */
async function push(type: number, PostId: number) {
  await Feed.value!.processFirebaseNotification(type, PostId);
  await settled();
}

test('a page that fails leaves the posts, and the list goes on after "Opnieuw"', async () => {
  let older: object = new CommunicationFailure('time-out');
  // The date of post 8, the last on the first page, marks the call for older posts. `older` is
  // read at each call, so the test can turn the failure into a page.
  answers.GetFeedsForUserInSession = ({ MaximumUpdatedOn }) =>
    MaximumUpdatedOn === post(8).Post_OrderDateTime ? older : pageOf([9, 8], true);
  await show(FeedScreen, {});
  expect([titles(), messageShown()]).toEqual([['Bericht 9', 'Bericht 8'], 'Er ging iets mis.']);
  older = pageOf([7]);
  await tap('Opnieuw');
  // The element at the end is still there, but its text and with it "Opnieuw" has gone.
  expect([titles(), texts('.feed-end')]).toEqual([['Bericht 9', 'Bericht 8', 'Bericht 7'], ['']]);
});

test('an answer for the view that was left is dropped, also when nothing else was asked', async () => {
  const answer = held('GetFeedsForUserInSession');
  const { raised } = await show(FeedScreen, {}, ['FeedViewTypeChanged']);
  // The network goes before the switch, so the new view cannot ask for anything and the old
  // request is the only one still open.
  network(false);
  await tap('Communicatie');
  answer(pageOf([9]));
  await settled();
  expect([titles(), raised]).toEqual([[], [['FeedViewTypeChanged', FeedViewType.communicationFeed]]]);
  // One call shows that the answer was dropped for belonging to the other view, not because a
  // later request had overtaken it.
  expect(calls.filter((name) => name === 'GetFeedsForUserInSession')).toHaveLength(1);
});

test('"Opnieuw" without a network tells why nothing comes', async () => {
  network(false);
  answers.GetFeedsForUserInSession = new CommunicationFailure('time-out');
  const { failures } = await show(FeedScreen, {});
  // The first load fails in silence while offline; the failure is reported only once the user has
  // asked for it with a tap.
  expect(failures).toEqual([]);
  await tap('Opnieuw');
  expect(failures).toEqual([expect.any(CommunicationFailure)]);
});

test('a new post is offered, and a response changes the counts of its post', async () => {
  answers.GetFeedsForUserInSession = pageOf([8, 7]);
  await show(FeedScreen, {});
  await push(PushNotificationType.feed_PostCreate, 8);
  // Neither push leads to an offer: post 8 is already in the list, and the server does not give
  // post 9 for this view.
  await push(PushNotificationType.feed_PostCreate, 9); // it is in the other view
  expect(texts('.feed-offer')).toEqual(['']);
  answers.GetFeedsForUserInSession = pageOf([9, 8, 7]);
  await push(PushNotificationType.feed_PostCreate, 9);
  // Now the server does give post 9, but it waits behind the offer: the list is not shifted under
  // the reader.
  expect(titles()).toHaveLength(2);
  const arrive = held('GetFeedsForUserInSession');
  await tap('Nieuwe berichten');
  expect(texts('.feed-offer .ring')).toHaveLength(1);
  // After this failure the offer has to be still there, or the second tap below would find
  // nothing.
  arrive(new CommunicationFailure('time-out'));
  await settled();
  // Replaces the held answer, which would otherwise give the same failure again.
  answers.GetFeedsForUserInSession = pageOf([9, 8, 7]);
  await tap('Nieuwe berichten');
  expect([titles().length, texts('.feed-offer')]).toEqual([3, ['']]);

  answers.GetTotalLikesCountByPostIdForFirebaseNotification = { NumberOfLikes: 1, NumberOfComments: 2 };
  answers.GetPostLikesByPostId = { List: [{ Count: 1 }] };
  // The same news comes twice. The numbers are taken from the answer and not added up, so they
  // stay at 1 and 2.
  for (let store = 0; store < 2; store++) await push(PushNotificationType.feedPostComment_Create, 8);
  // The texts of the two counts stand together without a space, as `textContent` joins them. Only
  // the middle card, post 8, changes.
  expect(texts('.post-counts')).toEqual(['0 Vorjes0 reacties', '1 Vorje2 reacties', '0 Vorjes0 reacties']);
});

test('a post that a colleague placed says so, and one that turns out to be deleted leaves the feed', async () => {
  await signInAs(OS_KOVA_Manager);
  const inStore = [post(9), post(8, waiting), post(7)];
  answers.GetFeedsForUserInSession = pagesOf(() => inStore);
  await show(FeedScreen, {});
  expect(texts('.post-status')).toEqual([expect.stringContaining('Wacht op plaatsing')]);
  // Takes post 8 from between 9 and 7 and puts it in front with a newer date, as placed. The feed
  // must move the card and not show it twice.
  inStore.splice(1, 1);
  const placed = { ...fromICT(PostSharingStatus.posted), Post_OrderDateTime: '2026-03-10T09:00:00.000Z' };
  inStore.unshift(post(8, placed));
  await push(PushNotificationType.feed_PostCreate, 8);
  expect([texts('.post-status'), titles()]).toEqual([
    [expect.stringContaining('Geplaatst')],
    ['Bericht 8', 'Bericht 9', 'Bericht 7'],
  ]);
  inStore[0] = post(8, { ...placed, Post_OrderDateTime: '2026-03-11T09:00:00.000Z' });
  calls = [];
  await push(PushNotificationType.feed_PostCreate, 8); // the first one does not go away for a moment
  // A single request means that the known first page was replaced in one go, without the list
  // being emptied and built up again.
  expect(calls.filter((name) => name === 'GetFeedsForUserInSession')).toHaveLength(1);

  // Post 8 has now left the store. The refused like makes the feed look at it again, so the card
  // goes while the server's text is shown.
  inStore.shift();
  answers.PostLike_Create_Wrapper = { Result: false, ErrorMessage: 'Het bericht is niet meer beschikbaar.' };
  // Finds the like button by its `aria-pressed`; the first match belongs to the top card, post 8.
  document.querySelector<HTMLElement>('.post-actions > [aria-pressed]')!.click();
  await settled();
  expect([titles(), messageShown()]).toEqual([
    ['Bericht 9', 'Bericht 7'],
    'Het bericht is niet meer beschikbaar.',
  ]);
});

test('what changed while the phone was away is there when it is back, on every page', async () => {
  let inStore = [9, 8, 7, 6, 5].map((id) => post(id));
  answers.GetFeedsForUserInSession = pagesOf(() => inStore);
  await show(FeedScreen, {});
  // No scrolling is needed: the observer reports everything as in sight, so the pages 9 and 8, 7
  // and 6, and 5 load one after another.
  expect(titles()).toHaveLength(5);
  // Post 6 is gone and post 5 has another title. Both lie beyond the first page, so reading only
  // that page again would miss them.
  inStore = [post(9), post(8), post(7), post(5, { Post_Title: 'Bericht 5, verbeterd' })];
  readAgain();
  await settled();
  expect(titles()).toEqual(['Bericht 9', 'Bericht 8', 'Bericht 7', 'Bericht 5, verbeterd']);
});

test('a broken line leaves what was offered, and the list goes on by itself once it is whole', async () => {
  let [inStore, isWhole] = [[8, 7, 6, 5].map((id) => post(id)), false];
  // The first page succeeds from the start; older pages fail until `isWhole` is set.
  answers.GetFeedsForUserInSession = (inputs) =>
    isWhole || inputs.MaximumUpdatedOn === nullDateTime
      ? pagesOf(() => inStore)(inputs)
      : new CommunicationFailure('time-out');
  await show(FeedScreen, {});
  inStore = [post(9), post(8, { Post_Title: 'Bericht 8, verbeterd' }), post(7), post(6)];
  await push(PushNotificationType.feed_PostCreate, 9);
  // Two answers in one: whether an offer is on show, and whether the end of the list still has a
  // text.
  const isLeft = () => [texts('.feed-offer').join(), texts('.feed-end').join()].map((text) => text !== '');
  expect([titles(), isLeft()]).toEqual([
    ['Bericht 8', 'Bericht 7'],
    [true, true],
  ]);
  isWhole = true;
  readAgain();
  await settled();
  // The shown posts are renewed and post 6 follows without a tap, but post 9 stays behind its
  // offer.
  expect([titles(), isLeft()]).toEqual([
    ['Bericht 8, verbeterd', 'Bericht 7', 'Bericht 6'],
    [true, false],
  ]);
});

test('news that a short dead spot kept away comes by itself, without a word', async () => {
  answers.GetFeedsForUserInSession = pageOf([8]);
  // This first visit leaves post 8 in the feed's memory, so the second one starts with something
  // to show.
  (await show(FeedScreen, {})).end();
  await signInAs(OS_KOVA_Manager);
  answers.GetFeedsForUserInSession = answers.CountICTPostsWaiting = new CommunicationFailure('time-out');
  // From here `settled` would never finish, as it waits for a `setTimeout`. So the block is shown
  // directly, and `vi.waitFor` moves the fake clock on.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // Registered at once, so the real clock returns even when an expectation fails; the tests after
  // this one need it.
  onTestFinished(() => void vi.useRealTimers());
  page = showBlock(FeedScreen);
  // One call from the first visit and one from this, which failed.
  await vi.waitFor(() => expect(calls.filter((name) => name === 'GetFeedsForUserInSession')).toHaveLength(2));
  answers = { GetFeedsForUserInSession: pageOf([9, 8]), CountICTPostsWaiting: { Count: 3 } };
  // Up to ten seconds of fake time for the feed to try again by itself; no tap and no event helps
  // it here.
  await vi.waitFor(
    () => expect([titles(), texts('.badge')]).toEqual([['Bericht 9', 'Bericht 8'], ['3']]),
    10_000,
  );
  expect([page.failures, messageShown()]).toEqual([[], '']);
});

test('after more news than a page holds, none is missing', async () => {
  let inStore = [2, 1].map((id) => post(id));
  answers.GetFeedsForUserInSession = pagesOf(() => inStore);
  await show(FeedScreen, {});
  // Five new posts arrive with pages of two: 9 and 8, 7 and 6, 5 and 2. The feed must read on
  // until it meets what it had, or there would be a gap between 8 and 2.
  inStore = [9, 8, 7, 6, 5, 2, 1].map((id) => post(id));
  await push(PushNotificationType.feed_PostCreate, 9);
  await tap('Nieuwe berichten');
  await settled();
  expect(titles()).toEqual([9, 8, 7, 6, 5, 2, 1].map((id) => `Bericht ${id}`));
});

test('without a network a view has all its cards, also of posts that are in the other one', async () => {
  // Both views get the same four posts, so a card remembered for one view must not be missing in
  // the other.
  answers.GetFeedsForUserInSession = pageOf([9, 8, 7, 6]);
  await show(FeedScreen, {});
  await tap('Communicatie');
  network(false);
  await tap('Winkel');
  expect(titles()).toHaveLength(4);
});

test('a document that does not open says so, and lifts the veil', async () => {
  const Post_Content = PostContentRec({
    FileStrList: [AttachmentStrRec({ URL: '/plan', FileName: 'Plan.pdf' })],
  });
  answers.GetFeedsForUserInSession = { SessionUserPostsStrList: [post(1, { Post_Content })] };
  // The card's own call for content fails, so the document on show is the one that came along with
  // the post. That failure gives no message.
  answers.GetFilesAndImages = new CommunicationFailure('time-out');
  const { raised, failures } = await show(FeedScreen, {}, ['FileLoading', 'FileLoadFinished']);
  expect([messageShown(), failures]).toEqual(['', []]);
  await tap('Plan.pdf');
  // The row reports an error instead of a finish. The feed turns that into a message and still
  // raises `FileLoadFinished`, on which its host depends.
  expect([messageShown(), raised.flat()]).toEqual(['Er ging iets mis.', ['FileLoading', 'FileLoadFinished']]);
});

// a card

const cardEvents = ['ClickPostOptions', 'PostApprovedOrMarkedAsRead', 'PostLiked', 'Refused'];
const showCard = (more: Partial<PostStr_ForSessionUserRec>, IsOnline = true) =>
  show(WB_PostFeedItem, { SessionUserPostsStr: post(1, more), IsOnline }, cardEvents);

// Each row gives a name, the role, what differs in the post, whether there is a network, and the
// controls to be found.
test.each([
  ['a colleague’s post', OS_KOVA_Employee, {}, true, []],
  ['an own post', OS_KOVA_Employee, { User_Id: me }, true, ['Opties']],
  ['an own post, offline', OS_KOVA_Employee, { User_Id: me }, false, []],
  ['an own poll', OS_KOVA_Employee, { User_Id: me, Post_ContentTypeId: PostContentType.survey }, true, []],
  ['a post of the store, for its manager', OS_KOVA_Manager, {}, true, ['Opties']],
  ['a waiting post', OS_KOVA_Manager, waiting, true, ['Opties', 'Gelezen', 'Plaatsen']],
  [
    'one that was read',
    OS_KOVA_Manager,
    fromICT(PostSharingStatus.markedAsRead),
    true,
    ['Opties', 'Plaatsen'],
  ],
  ['one that was placed', OS_KOVA_Manager, fromICT(PostSharingStatus.posted), true, []],
  ['a waiting post, for ICT', OS_KOVA_ICT_Communication, waiting, true, ['winkels']],
])('the controls of %s', async (_case, role, more, IsOnline, offered) => {
  await signInAs(role);
  await showCard(more, IsOnline);
  const has = (name: string) => controls().some((one) => nameOf(one).includes(name));
  // The result follows the order of this fixed list, not that of the page, so the rows above must
  // keep it too.
  expect(['Opties', 'Gelezen', 'Plaatsen', 'winkels'].filter(has)).toEqual(offered);
});

test('placing that is refused gives the server’s text, and the feed looks at the post again', async () => {
  await signInAs(OS_KOVA_Manager);
  answers.PostSharing_StatusUpdate_All = { Result: false, ErrorMessage: 'Al geplaatst.' };
  const { raised, failures } = await showCard(waiting);
  await tap('Plaatsen');
  // `toMatchObject` allows more fields on a failure but compares the length of arrays, so this
  // also shows that `PostApprovedOrMarkedAsRead` was not raised.
  expect([raised, failures]).toMatchObject([
    [['Refused', 1]],
    [{ name: 'Feed_MCW.PostApprovalException', message: 'Al geplaatst.' }],
  ]);
});

test('a post is looked at again when its reader went on before it was placed', async () => {
  await signInAs(OS_KOVA_Manager);
  answers.GetFeedsForUserInSession = { SessionUserPostsStrList: [post(1, waiting)] };
  const give = held('PostSharing_StatusUpdate_All');
  await show(FeedScreen, {});
  await tap('Plaatsen');
  const { place } = feedOf(0, FeedViewType.storeFeed);
  // Does what scrolling away would do: the feed knows a height for post 1 and no longer counts it
  // as near, so the card is unmounted while its call is still open.
  place.heights.set(1, 360);
  place.near.delete(1);
  await settled();
  expect(texts('article')).toEqual([]);
  // Emptied so that the request found below can only be one made after the answer.
  calls = [];
  give({ Result: true });
  await settled();
  expect(calls).toContain('GetFeedsForUserInSession');
});

test('a Vorje counts once, whether its answer or its push comes first', async () => {
  const { given, find, tap: press } = await showCard({ Post_NumberOfLikes: 3 });
  const vorje = '.post-actions > button';
  const state = () => [texts('.post-counts > :first-child')[0], find(vorje)!.getAttribute('aria-pressed')];
  const answer = held('PostLike_Create_Wrapper');
  await press(vorje);
  // The second tap falls while the first call is open and is ignored. Nothing has changed yet
  // either, since the count waits for the answer.
  await press(vorje);
  expect(state()).toEqual(['3 Vorjes', 'false']);
  // The new post object below makes the card ask for its count. Without this entry the list would
  // be empty and the count would drop to 0.
  answers.GetPostLikesByPostId = { List: [{ Count: 4 }] };
  given.SessionUserPostsStr = post(1, { Post_NumberOfLikes: 4, PostLike_IdOfUserInSession: 55 });
  await settled();
  // The post has already brought id 55, so this answer adds nothing: 4 and not 5.
  answer({ PostLikeId: 55 });
  await settled();
  expect(state()).toEqual(['4 Vorjes', 'true']);

  await press(vorje);
  await settled();
  given.IsOnline = false; // another change does not bring back what the input still says
  await settled();
  expect(state()).toEqual(['3 Vorjes', 'false']);
  // Three taps gave two calls, one of each kind.
  expect(calls.filter((name) => name.startsWith('PostLike'))).toEqual([
    'PostLike_Create_Wrapper',
    'PostLike_Delete_Wrapper',
  ]);
});

test('a link that the server does not pass leaves no window', async () => {
  answers.GetFilesAndImages = { Link_Url: 'javascript:alert(1)' };
  // Takes the place of a browser window, with a document of its own to write in and a `close` that
  // can be checked.
  const opened = { document: document.implementation.createHTMLDocument(), close: vi.fn() };
  vi.spyOn(window, 'open').mockReturnValue(opened as object as Window);
  const { failures } = await showCard({});
  await tap('javascript');
  expect(failures).toMatchObject([{ message: 'Deze link kan niet worden geopend.' }]);
  // The window is opened before the link is refused, so it has to be closed again.
  expect(opened.close).toHaveBeenCalled();
});

// on the page of a post

test('comments come by ten, and a new one pushes no older one out', async () => {
  const all = Array.from({ length: 20 }, (_, i) =>
    PostCommentStrRec({ PostCommentId: i + 1, PostComment_Text: `${i + 1}` }),
  );
  // Gives the last `MaxRecords`, oldest first: with 20 comments and 10 asked for, 11 to 20.
  answers.GetPostComments = ({ MaxRecords }) => ({ PostComments: all.slice(-Number(MaxRecords)) });
  const { given } = await show(WB_Comments, { PostId: 1 });
  const state = () => [texts('.bubble-text')[0], texts('.load-more').length];
  expect(state()).toEqual(['11', 1]);
  all.push(PostCommentStrRec({ PostCommentId: 21 }));
  // A changed number is the sign for the block to read again. There are 21 comments now, and 11
  // must remain the first, so it has to show eleven of them.
  given.RefreshComments = 1;
  await settled();
  expect(state()).toEqual(['11', 1]);
  // nor does a return, also when more than one came meanwhile, and it adds none
  for (const came of [0, 2, 17]) {
    // Brings the total to 21, then 23, then 40, while the list keeps beginning at 11.
    for (let i = 0; i < came; i++)
      all.push(PostCommentStrRec({ PostCommentId: all.length + 1, PostComment_Text: `${all.length + 1}` }));
    readAgain();
    await settled();
    expect(state()).toEqual(['11', 1]);
  }
  // Comment 1 is reached, yet the button stays: only the next tap finds that there is nothing
  // older.
  await tap('Eerdere reacties');
  expect(state()).toEqual(['1', 1]);
  await tap('Eerdere reacties');
  expect(state()).toEqual(['1', 0]);
  page!.end();

  await show(WB_Comments, { PostId: 1 });
  // A newly shown block starts with ten again: 31 to 40.
  expect(state()).toEqual(['31', 1]);
  // Leaves 1 to 13, so none of the comments on show exists any more. The list must fall back on
  // what is left instead of staying empty.
  all.splice(13); // an administrator has deleted all that stood there
  readAgain();
  await settled();
  expect(state()).toEqual(['1', 0]);
});

const comment = () => page!.find<HTMLTextAreaElement>('textarea')!;
/**
 * Setting the value from code sends no event, so the `input` event is sent by hand for the block
 * to notice the text.
 */
async function type(value: string) {
  comment().value = value;
  comment().dispatchEvent(new Event('input'));
  await settled();
}

test('a comment that is refused comes back, before what was typed meanwhile', async () => {
  await show(WB_PostWriteComment, { PostId: 1 });
  const refuse = held('WB_Wrapper_CreatePostComment');
  await type('Ja');
  await tap('Verstuur');
  // Typed while the first comment is still on its way; the refused text has to come back without
  // wiping this.
  await type('Jamila komt ook');
  refuse({ Result: false, ErrorMessage: 'Het bericht is niet meer beschikbaar.' });
  await settled();
  expect([comment().value, messageShown()]).toEqual([
    'Ja\nJamila komt ook',
    'Het bericht is niet meer beschikbaar.',
  ]);
  const accept = held('WB_Wrapper_CreatePostComment');
  await tap('Verstuur');
  // The same word as the beginning of the comment under way. Its acceptance must not take this new
  // text for the old one and clear it.
  await type('Ja');
  accept({});
  await settled();
  expect(comment().value).toBe('Ja');
});

test('only the very same words go again under the name that they had', async () => {
  const sent: unknown[] = [];
  let hasLine = false;
  answers.WB_Wrapper_CreatePostComment = ({ GUID }) => {
    // Keeps the name under which each attempt was sent, in order of arrival.
    sent.push(GUID);
    return hasLine ? {} : new CommunicationFailure('time-out');
  };
  await show(WB_PostWriteComment, { PostId: 1 });
  await type('Ja');
  await tap('Verstuur');
  hasLine = true;
  // Sends the words that came back after the failure, unchanged, so the server can recognise them
  // as the same comment.
  await tap('Verstuur');
  await type('Ja');
  await tap('Verstuur');
  const [first, again, later] = sent;
  // The third "Ja" was typed after a success and is a new comment, so it needs another name
  // although the text is equal.
  expect([again === first, later === first]).toEqual([true, false]);
});

test('a comment whose answer got lost leaves the field once the list shows it, and what was typed behind it stays', async () => {
  answers.WB_Wrapper_CreatePostComment = ({ GUID }) => {
    // The server did store the comment, and only its answer is lost. The list can tell it by the
    // same `GUID`.
    answers.GetPostComments = { PostComments: [{ PostCommentId: 1, IsOwnComment: true, GUID }] };
    return new CommunicationFailure('time-out');
  };
  await show(WB_PostWriteComment, { PostId: 1 });
  await type('Ja');
  await tap('Verstuur');
  await type('Ja\nNeem jij taart mee?');
  // Kept in hand, because the next `show` replaces `page` while this block stays mounted. With two
  // blocks on the page, a search could also find the wrong one.
  const field = comment();
  const writing = page!;
  await show(WB_Comments, { PostId: 1 });
  // Only the line that was sent disappears, together with its line break.
  expect([field.value, messageShown()]).toEqual(['Neem jij taart mee?', '']);
  writing.end();
});

test('a comment that fails when its writer has left is in the field of its post', async () => {
  const fail = held('WB_Wrapper_CreatePostComment');
  await show(WB_PostWriteComment, { PostId: 1 });
  await type('Ik neem de ladder mee');
  await tap('Verstuur');
  // The block is gone before the failure comes, so the text has to be kept outside it.
  page!.end();
  fail(new CommunicationFailure('time-out'));
  await settled();
  // Post 2 comes first, to show that the text does not turn up under another post.
  for (const [PostId, kept] of [
    [2, ''],
    [1, 'Ik neem de ladder mee'],
  ]) {
    await show(WB_PostWriteComment, { PostId });
    expect(comment().value).toBe(kept);
    page!.end();
  }
});

test('a comment that was sent just before the line broke shows without a word once it is back', async () => {
  const { given, failures } = await show(WB_Comments, { PostId: 1 });
  answers.GetPostComments = new CommunicationFailure('time-out');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  given.RefreshComments = 1;
  // The first reading and the one after `RefreshComments`; the second has failed by now or is
  // about to.
  await vi.waitFor(() => expect(calls.filter((name) => name === 'GetPostComments')).toHaveLength(2));
  answers.GetPostComments = { PostComments: [PostCommentStrRec({ PostComment_Text: 'Mooi!' })] };
  await vi.waitFor(() => expect(texts('.bubble-text')).toEqual(['Mooi!']), 10_000);
  // Three calls: a single new attempt was enough, and the failure before it was not reported.
  expect([calls.filter((name) => name === 'GetPostComments').length, failures]).toEqual([3, []]);
});

test('a poll whose first answer got lost shows it after the second is refused', async () => {
  // Option ids begin at 1, so the default 0 selects none.
  const options = (chosen = 0) => ({
    QuestionAndOptions: {
      Question: { QuestionId: 1, Title: 'Taart of koek?' },
      OptionsList: ['Taart', 'Koek'].map((Option, i) => ({
        OptionId: i + 1,
        Option,
        Order: i + 1,
        IsSelected: chosen === i + 1,
      })),
    },
  });
  answers = { GetSurvey: options(), Survey_SubmitAnswerByPostId: new CommunicationFailure('time-out') };
  await show(WB_SurveyDetail, { PostId: 1 });
  await tap('Taart');
  await tap('Verstuur je antwoord');
  // The failure leaves the user's choice marked, even though the server has not confirmed it.
  expect(texts('.chosen > span:not(.icon)')).toEqual(['Taart']);
  answers = {
    GetSurvey: options(1),
    Survey_SubmitAnswerByPostId: { Result: false, ErrorMessage: 'Je hebt al geantwoord.' },
  };
  await tap('Koek');
  await tap('Verstuur je antwoord');
  // "Koek" was tapped last, but the server's "Taart" wins once the refusal has made the block read
  // the poll again.
  expect([texts('.chosen > span:not(.icon)'), messageShown()]).toEqual([['Taart'], 'Je hebt al geantwoord.']);
});

test('an answer to a poll stands at once, also when the line dies right after it', async () => {
  const OptionsList = ['Taart', 'Koek'].map((Option, i) => ({ OptionId: i + 1, Option, Order: i + 1 }));
  answers.GetSurvey = { QuestionAndOptions: { OptionsList } };
  const { failures } = await show(WB_SurveyDetail, { PostId: 1 });
  await tap('Koek');
  // The submit succeeds and the reading after it fails, so what is shown can only come from the
  // block itself.
  answers = { Survey_SubmitAnswerByPostId: {}, GetSurvey: new CommunicationFailure('time-out') };
  await tap('Verstuur je antwoord');
  expect([texts('.chosen > span:not(.icon)'), texts('.poll > button'), failures, messageShown()]).toEqual([
    ['Koek'],
    ['Antwoord verstuurd'],
    [],
    '',
  ]);
});

test('who goes back right after answering a poll is not asked again in the news, also without a line', async () => {
  const Post_Poll = { Question: 'Taart of koek?', HasUserAnswered: false };
  // The server keeps saying that the poll is unanswered; the feed has to learn otherwise from the
  // submit.
  const poll = post(1, { Post_ContentTypeId: PostContentType.survey, Post_Poll });
  answers = {
    GetFeedsForUserInSession: { SessionUserPostsStrList: [poll] },
    GetSurveyQuestionAndStatus: new CommunicationFailure('time-out'),
    GetSurvey: { QuestionAndOptions: { OptionsList: [{ OptionId: 1, Option: 'Taart', Order: 1 }] } },
  };
  await show(FeedScreen, {});
  expect(texts('.poll > button')).toEqual(['Geef je antwoord']);
  page!.end();
  await show(WB_SurveyDetail, { PostId: 1 });
  await tap('Taart');
  const accept = held('Survey_SubmitAnswerByPostId');
  await tap('Verstuur je antwoord');
  // The reader leaves before the answer is accepted, so this has to be remembered without the
  // block.
  page!.end();
  accept({});
  await settled();
  // The feed can get nothing new now, so the changed button must come from what is kept in memory.
  answers.GetFeedsForUserInSession = new CommunicationFailure('time-out');
  await show(FeedScreen, {});
  expect(texts('.poll > button')).toEqual(['Bekijk je antwoord']);
});

test('the pencil turns until the editor opens, and takes no second tap meanwhile', async () => {
  let open = () => {};
  // Each call stays open until the test runs `open`, which always belongs to the latest one.
  const CreatePost = vi.fn(() => new Promise<void>((done) => (open = done)));
  await show(WB_CreatePostIcon, { CreatePost });
  // The second round shows that the button works again after the editor has opened: two taps a
  // round, one call a round.
  for (const opened of [1, 2]) {
    for (let i = 0; i < 2; i++) await tap('Nieuw bericht');
    expect([CreatePost.mock.calls.length, texts('.ring').length]).toEqual([opened, 1]);
    open();
    await settled();
    expect(texts('.ring')).toEqual([]);
  }
});

test('the letters of a poll end with the alphabet', () => {
  // Only 1 to 26 have a letter; 0 and 27 lie just outside and give an empty text.
  expect([1, 26, 0, 27].map(Survey_ConvertNumberToLetter)).toEqual(['A', 'Z', '', '']);
});

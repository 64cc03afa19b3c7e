// @vitest-environment happy-dom
// The panel in a page, against a server that refuses, or is out of reach, when a test wants that.
import { afterEach, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { ActionSheetCaller, MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { SyncLocalStaticEntities } from '#app/libraries/DOvuri_Pat/sync';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { showActionSheet } from '#app/platform/phone/actionSheet';
import { closeMessage, messageShown } from '#app/platform/screens/messages';
import { hasUnsavedWork } from '#app/platform/screens/navigation';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { onChanged, tellArrival } from '../../Chatting_MCS/arrivals';
import { ConversationStartViewType, ConversationType, MessageType } from '../../Chatting_MCS/staticLists';
import {
  LocalConversation,
  LocalConversationMessage,
  LocalConversationUser,
} from '../../Chatting_MCS/tables';
import { WB_ChooseContactFromList } from '../chooser/WB_ChooseContactFromList';
import { WB_ConversationDetail } from './WB_ConversationDetail';

// Vitest replaces the exports of this module with stubs, so a test chooses the pressed button by
// the number that showActionSheet resolves to.
vi.mock('#app/platform/phone/actionSheet');
vi.mock('#app/platform/calls/session', async (original) => ({
  ...(await original<object>()),
  // The rest of the session module stays real. User 1 is the admin of group 7 and the sender of
  // message "mine" below.
  currentUserId: () => 1,
}));

/**
 * Stored below under GENERICCOMMERRORMSG, so a test that sees this text knows that it came from
 * the setting.
 */
const noConnection = 'Er is geen verbinding.';
/**
 * His UserId 3 is also the CreatedBy of message "his", the file that the user may not delete.
 */
const daan = { UserId: 3, Name: 'Daan', IsInConversation_Original: true, IsInConversation_Selected: true };
/** What changes something does not reach the server. */
const answers: Record<string, object | Promise<object> | undefined> = {
  GetOutOfOfficeText: {},
  GetOutOfOfficeTexts: {},
  GenerateGUID: { SessionGUID: 'run' },
  GetConversationById: { ConversationName: 'Etalage' },
  GetFullUsers_ConversationParticipants: { ConversationUser_DisplayList: [daan] },
};
/**
 * Names of the called actions in the order of calling. It is kept over all tests, so a test can
 * rely on its last entry only.
 */
const asked: string[] = [];
/**
 * The inputs of the calls. A test that looks in here empties it first, because earlier tests leave
 * theirs behind.
 */
const wishes: object[] = [];
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  // The greedy pattern drops the path up to and including its last "Action", which leaves the name
  // that is the key in answers.
  useTransport(async (_method, path, body) => {
    asked.push(path.replace(/.*Action/, ''));
    wishes.push(JSON.parse(body!).inputs);
    // The key is read before the waiting starts, so calls that come in meanwhile do not change
    // which answer this one gets. An answer that is a promise holds the call until the test
    // settles it.
    const outputs = await answers[asked.at(-1)!];
    if (!outputs) throw new CommunicationFailure('no connection');
    return { status: 200, text: JSON.stringify({ outputs }) };
  });
  await SyncLocalStaticEntities(ActionSheetCaller.rows);
  await LocalGeneralSetting.create(
    LocalGeneralSetting.rec({ Code: 'GENERICCOMMERRORMSG', TextValue: noConnection }),
  );
  await LocalConversation.create(
    LocalConversation.rec({ Id: 7, Name: 'Etalage', IsUserPartOfConversation: true }),
  );
  // This row is what makes isAdminOf answer true for user 1 in group 7.
  await LocalConversationUser.create({ Id: 1, ConversationId: 7, LocalUserId: 1, IsAdmin: true });
  const document = {
    ConversationId: 7,
    MessageTypeId: MessageType.document,
    MessageStatusId: MessageStatus.sent,
  };
  // One file of the user and one of somebody else, since the panel offers different things for
  // each.
  await LocalConversationMessage.createOrUpdateAll([
    LocalConversationMessage.rec({ ...document, Id: 'mine', CreatedBy: 1, FileName: 'plan.pdf' }),
    LocalConversationMessage.rec({
      ...document,
      Id: 'his',
      CreatedBy: 3,
      CreatedByUserDisplayName: 'Daan',
      FileName: 'lijst.pdf',
    }),
  ]);
});

let panel: ReturnType<typeof showBlock>;
/**
 * What is given in "more" comes last and so wins over the group's own inputs. The 4 is only a
 * starting value for pressBack to raise.
 */
function open(more = {}) {
  const group = {
    ConversationId: 7,
    ConversationTypeId: ConversationType.group,
    IsUserPartOfConversation: true,
  };
  panel = showBlock(WB_ConversationDetail, {
    inputs: { ...group, Refresh_GoBackButton: 4, ...more },
    events: ['ConversationDetailClose', 'UserLeftConversation', 'ConversationDeleted', 'FileDeleted'],
  });
}
// A test that expects failures has to take them out of the list itself, or it fails here. The
// message is closed so that the next test does not find it still shown.
afterEach(() => {
  expect(panel.failures).toEqual([]);
  panel.end();
  closeMessage();
});
/**
 * Waits for a button that is neither disabled nor busy. A missing button throws before the click,
 * so the retries never click twice.
 */
const tap = (name: string) =>
  vi.waitFor(() => {
    const buttons = [
      ...panel.place.querySelectorAll<HTMLElement>('button:not([disabled], [aria-busy=true]), [role=button]'),
    ];
    const button = buttons.find((one) => (one.getAttribute('aria-label') ?? one.textContent).includes(name));
    if (!button) throw new Error(`no "${name}" in: ${panel.place.textContent}`);
    button.click();
  });
const shows = (text: string) => vi.waitFor(() => expect(panel.place.textContent).toContain(text));
const isTitled = (text: string) =>
  vi.waitFor(() => expect(panel.find('.header-title')?.textContent).toContain(text));
/**
 * Back reaches the panel as a changed number, not as an event: 4 becomes 5, then 6.
 */
function pressBack() {
  panel.given.Refresh_GoBackButton = Number(panel.given.Refresh_GoBackButton) + 1;
}

test('Back leads from a file to the files, to the details, and only then out; a refresh is no Back', async () => {
  open();
  await tap('Alle media');
  await tap('lijst.pdf');
  await isTitled('Daan');
  expect(panel.find('.footer')).toBeNull(); // it is not the user's to delete
  // Another input than the one for Back changes here, so the file has to stay open.
  panel.given.Refresh = 1;
  await isTitled('Daan');
  // Two presses walk through the files to the details without raising an event; only the third one
  // closes.
  for (const title of ['Alle media', 'Etalage']) {
    pressBack();
    await isTitled(title);
  }
  expect(panel.raised).toEqual([]);
  pressBack();
  await vi.waitFor(() => expect(panel.raised).toEqual([['ConversationDetailClose']]));
});

test('a file that its sender deletes does not stay open for who is looking at it', async () => {
  open();
  for (const name of ['Alle media', 'lijst.pdf']) await tap(name);
  await isTitled('Daan');
  const deleted = { MessageStatusId: MessageStatus.delete, CreatedBy: 3 };
  // A deletion of another message arrives first, to show that the panel compares ids and does not
  // close at just any deletion.
  tellArrival([LocalConversationMessage.rec({ ...deleted, Id: 'another' })]);
  await isTitled('Daan');
  tellArrival([LocalConversationMessage.rec({ ...deleted, Id: 'his' })]);
  await isTitled('Alle media');
});

test('a change that does not reach the server leads to the details, and Back while changing closes the panel', async () => {
  open();
  // Saving has no entry in answers and so fails. The second "Groep wijzigen" can be tapped only if
  // that failure led back to the details.
  for (const name of ['Groep wijzigen', 'Volgende', 'Opslaan', 'Groep wijzigen', 'Volgende']) await tap(name);
  await shows('Opslaan');
  expect(panel.raised).toEqual([]);
  // The panel is at the second step of changing here, yet one press is enough to close it.
  pressBack();
  await vi.waitFor(() => expect(panel.raised).toEqual([['ConversationDetailClose']]));
});

/** Who changes a group is at its name before that has come; answers how to let it come. */
async function changeBeforeName() {
  const usual = answers.GetConversationById!;
  let come = () => {};
  // Calls for the name hang on this promise until the test calls the returned function, which
  // settles it with the usual answer.
  answers.GetConversationById = new Promise((done) => {
    come = () => done(usual);
  });
  open();
  for (const name of ['Groep wijzigen', 'Volgende']) await tap(name);
  await vi.waitFor(() => expect(panel.find('.chooser > .veil')).not.toBeNull());
  // Calls already under way keep waiting for the promise; those made from here on get the usual
  // answer at once.
  answers.GetConversationById = usual;
  return come;
}
const isNameInSight = () => vi.waitFor(() => expect(panel.find('.chooser > .veil')).toBeNull());
const nameField = () => panel.find<HTMLInputElement>('#Input_GroupName')!;

test('who changes a group can save it only once its name has come', async () => {
  const come = await changeBeforeName();
  come();
  await isNameInSight();
  expect(nameField().value).toBe('Etalage');
});

test('a new name that is being written stays in sight while the old one is fetched, and is not left unasked', async () => {
  const come = await changeBeforeName();
  // Opening the name step is no work to lose; only typing makes it so.
  expect(hasUnsavedWork()).toBe(false);
  nameField().value = 'Kerst';
  // Setting the value from code tells the page nothing, so the event has to be sent by hand.
  nameField().dispatchEvent(new Event('input'));
  await isNameInSight();
  expect(hasUnsavedWork()).toBe(true);
  // Lets the held call finish before the test ends. The veil had to go without it.
  come();
});

test('a group keeps its name when only other things are saved, also when a broken line kept it away', async () => {
  const { GetConversationById } = answers;
  // Without an answer the transport throws, as it does when the line is broken.
  answers.GetConversationById = undefined;
  open();
  for (const name of ['Groep wijzigen', 'Volgende']) await tap(name);
  await isNameInSight();
  // Taking the two failures out of the list also keeps the check in afterEach from failing on
  // them.
  await vi.waitFor(() => expect(panel.failures.splice(0)).toHaveLength(2));
  answers.GetConversationById = GetConversationById;
  wishes.length = 0;
  await tap('Opslaan');
  // The other inputs are left free. What counts is that the title goes out empty when the old name
  // never came.
  const saved = expect.objectContaining({ ConversationTitle: '' });
  await vi.waitFor(() => expect(wishes).toContainEqual(saved));
});

// Each row gives the taps, extra inputs, the number of the button pressed on the action sheet, and
// the events that are raised even though the call fails. FileDeleted is thus raised without a
// successful answer.
test.each([
  [['Groep verlaten'], {}, 1, []],
  [['Gesprek verwijderen'], { IsUserPartOfConversation: false }, 1, []],
  [['Alle media', 'Opties'], {}, 3, [['FileDeleted', 'mine']]],
])('%j without a connection says so in Dutch, and all stays', async (taps, inputs, button, raised) => {
  vi.mocked(showActionSheet).mockResolvedValue(button);
  open(inputs);
  for (const name of taps) await tap(name);
  await vi.waitFor(() => expect([messageShown(), panel.raised]).toEqual([noConnection, raised]));
  // The file has to be in sight again after the failed deletion; in the other cases the tapped
  // button has to be there still.
  await shows(taps.length > 1 ? 'plan.pdf' : taps[0]);
});

test('who has left the group is offered to delete none of its files', async () => {
  await LocalConversation.update({ IsUserPartOfConversation: false }, { Id: 7 });
  // All tests share one store, so the membership is put back, also when this test fails.
  onTestFinished(
    async () => void (await LocalConversation.update({ IsUserPartOfConversation: true }, { Id: 7 })),
  );
  // Calls from earlier tests are forgotten, or the check below could match one of them.
  vi.mocked(showActionSheet).mockClear().mockResolvedValue(0);
  open({ IsUserPartOfConversation: false });
  await tap('Alle media');
  await tap('Opties');
  // The options are compared as a whole list, so one extra option to delete would fail the test.
  const offered = { options: ['Downloaden', 'Berichtinfo'], destructive: '' };
  await vi.waitFor(() => expect(showActionSheet).toHaveBeenCalledWith(expect.objectContaining(offered)));
  await tap('plan.pdf');
  // The file is the user's own this time, and still there is no footer to delete it with.
  await isTitled('Jij');
  expect(panel.find('.footer')).toBeNull();
});

test('a group whose name for the server still hangs is made once, also when the line drops the making', async () => {
  const { GenerateGUID } = answers;
  // This promise never settles, so the session name from the server does not come at all.
  answers.GenerateGUID = new Promise(() => {});
  onTestFinished(() => {
    answers.GenerateGUID = GenerateGUID;
  });
  wishes.length = 0;
  // Kept in "panel" so that the helpers and afterEach work on the chooser too.
  panel = showBlock(WB_ChooseContactFromList, {
    inputs: { IsOnline: true, ConversationStartViewTypeId: ConversationStartViewType.selectGroupName },
  });
  await shows('Daan');
  nameField().value = 'Kerst';
  nameField().dispatchEvent(new Event('input'));
  await tap('Groep maken');
  // Only calls that carry a title count; the others fetch lists and names.
  const sent = () => wishes.filter((wish) => 'ConversationTitle' in wish);
  await vi.waitFor(() => expect(sent()).toHaveLength(2));
  // The name is filled although the server gave none, and the repeated call carries the very same
  // inputs, by which both can be known as one wish.
  expect(sent()[0]).toMatchObject({ SessionGUID: expect.stringMatching(/./) });
  expect(sent()[1]).toEqual(sent()[0]);
});

/**
 * Every held call is answered with this conversation, so the id that is heard has to be 7.
 */
const stays = { Id: 7, Name: 'Etalage', IsActive: true, IsUserPartOfConversation: true };
test.each([
  [['Groep wijzigen', 'Volgende', 'Opslaan'], 'Wrapper_LocalConversationStartOrChange', {}],
  [['Alle media', 'plan.pdf', 'Verwijderen'], 'ConversationMessageWrappers_Delete', {}],
  [['Groep verlaten'], 'Conversation_Leave_Mobile', {}],
  [['Gesprek verwijderen'], 'Wrapper_ConversationDelete', { IsUserPartOfConversation: false }],
])('%j is heard of, also when the panel was closed before the answer', async (taps, call, inputs) => {
  vi.mocked(showActionSheet).mockResolvedValue(1);
  const heard: number[] = [];
  // onChanged hands back the function that ends the listening, and that runs when the test is
  // over.
  onTestFinished(onChanged((id) => heard.push(id)));
  let answer = (_: object) => {};
  answers[call] = new Promise((done) => {
    answer = done;
  });
  open(inputs);
  for (const name of taps) await tap(name);
  // The call must be on its way before the panel closes, or the test would not cover an answer
  // that comes too late.
  await vi.waitFor(() => expect(asked.at(-1)).toBe(call));
  panel.end();
  answer({ LocalConversation: stays });
  await vi.waitFor(() => expect(heard).toEqual([7]));
});

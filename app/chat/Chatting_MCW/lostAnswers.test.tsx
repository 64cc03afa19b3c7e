// @vitest-environment happy-dom
// The server has what was sent, and only its answer got lost: nothing goes on saying that it was not sent.
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { LocalGeneralSettingRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { messageShown, showError } from '#app/platform/screens/messages';
import { hasUnsavedWork } from '#app/platform/screens/navigation';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { tellSynced } from '../Chatting_MCS/arrivals';
import { notSent } from '../Chatting_MCS/drafts';
import { LocalConversationMessage } from '../Chatting_MCS/tables';
import {
  type Batch,
  endAttachmentRuns,
  forgetFile,
  keepBatch,
  lookForUnsent,
  newBatch,
} from './attachments/batches';
import { UnsentFiles } from './attachments/UnsentFiles';
import { WB_UploadBackgroundStep2_WithMessage } from './attachments/WB_UploadBackgroundStep2_WithMessage';
import { WB_ChatWriteMessage } from './compose/WB_ChatWriteMessage';
import { FileStructureRec } from './records';

/**
 * What the last call left behind: the id of the message it carried and the error that was on the
 * screen at that instant. The tests read these to act as the server and to check what a new
 * attempt clears.
 */
let sentText = '';
let messageAtSending = '';
/**
 * Runs while a call is under way, before it fails. A test that replaces it puts the empty function
 * back, since the tests share this variable.
 */
let whileSending = () => {};
beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  const text = { Code: 'GENERICCOMMERRORMSG', TextValue: 'Er is geen verbinding.' };
  await LocalGeneralSetting.create(LocalGeneralSettingRec(text));
  // Each call fails with a time-out after it has been recorded, so the sender can't tell a lost
  // answer from a lost message. Whether the server did get it is decided by the test, which calls
  // arrives or leaves that out.
  useTransport(async (_method, _path, body) => {
    sentText = JSON.parse(body!).inputs.ConversationMessageGUID;
    messageAtSending = messageShown();
    whileSending();
    throw new CommunicationFailure('time-out');
  });
});
/**
 * Stores the message under the id it was sent with, as a sync would bring it; the same id is what
 * links it to the failed attempt.
 */
const arrives = (Id: string) =>
  LocalConversationMessage.create(
    LocalConversationMessage.rec({ Id, ConversationId: 7, MessageStatusId: MessageStatus.sent }),
  );

/**
 * The cases share one store and each writes the same two questions, so this must be able to write
 * over a row that exists.
 */
const question = (Id: string) =>
  LocalConversationMessage.createOrUpdate(
    LocalConversationMessage.rec({
      Id,
      ConversationId: 7,
      Message: `${Id}?`,
      CreatedByUserDisplayName: 'Jamila',
    }),
  );

// The pair in left is the text in the field and the quote above it. Here meanwhile is another
// quote chosen during sending, and behind is text typed after the failure. Once the message has
// arrived only what is new stays, such as "Tot zo" or "Wanneer?"; if it has not, both the words
// and the quote stand there for another try.
test.each([
  { meanwhile: '', behind: '', hasArrived: true, left: ['', ''] },
  { meanwhile: '', behind: '\nTot zo', hasArrived: true, left: ['Tot zo', ''] },
  { meanwhile: 'Wanneer', behind: '', hasArrived: true, left: ['', 'Wanneer?'] },
  { meanwhile: '', behind: '', hasArrived: false, left: ['Ja hoor', 'Kom je?'] },
])('a text: in the field stand $left', async ({ meanwhile, behind, hasArrived, left }) => {
  await Promise.all(['Kom je', 'Wanneer'].map(question));
  const told: string[] = [];
  // The host's callback holds the moment between failure and arrival. It notes the error shown,
  // waits for the right quote, types on and only then lets the message arrive, so that the
  // composer has to clear up a failure that has already been told.
  async function SendFinished() {
    told.push(messageShown());
    await vi.waitFor(() => expect(quoted()).toBe(`${meanwhile || 'Kom je'}?`));
    if (behind) type(field.value + behind);
    if (hasArrived) await arrives(sentText);
  }
  const { find, tap, end, given } = showBlock(WB_ChatWriteMessage, {
    inputs: {
      ...{ LocalConversationId: 7, IsOnline: true, ReplyLocalMessageConversationId: 'Kom je', SendFinished },
      // The composer asks for the quote to be removed when it sends; the host answers with an
      // empty id or at once with another quote, which a failure must not replace by the old one.
      EventRemoveReply() {
        given.ReplyLocalMessageConversationId = meanwhile; // another is chosen at once
      },
    },
  });
  onTestFinished(end);
  const quoted = () => find('.quote-line')?.textContent ?? '';
  await vi.waitFor(() => expect(quoted()).toBe('Kom je?'));
  const field = find<HTMLTextAreaElement>('textarea')!;
  function type(words: string) {
    field.value = words;
    field.dispatchEvent(new Event('input'));
  }
  type('Ja hoor');
  await vi.waitFor(() => expect(find('.composer-send:not([disabled])')).not.toBeNull());
  // An error from an earlier attempt, to show that sending takes it off the screen before the call
  // goes out: messageAtSending must be empty.
  showError('De vorige keer ging het mis');
  await tap('.composer-send');
  await vi.waitFor(() => expect(told).toEqual([notSent]));
  expect(messageAtSending).toBe('');
  // This is polled because the clearing up follows the arrival without the test being told. The
  // error goes together with the words it was about, and stays if nothing has arrived.
  await vi.waitFor(() =>
    expect([messageShown(), field.value, quoted()]).toEqual([hasArrived ? '' : notSent, ...left]),
  );
});

test('a text that fails behind its writer is still told when they write to somebody else', async () => {
  // Mounts a composer for one conversation and sends from it. The block ends during the call, so
  // its failure comes when the writer has already left.
  async function send(LocalConversationId: number, words = '') {
    const { find, tap, end } = showBlock(WB_ChatWriteMessage, {
      inputs: { LocalConversationId, IsOnline: true },
    });
    onTestFinished(end);
    const field = find<HTMLTextAreaElement>('textarea')!;
    // Words are filled in only where the field is empty. The last send to 8 passes none, so it
    // depends on the failed text having been kept for that conversation.
    field.value ||= words;
    field.dispatchEvent(new Event('input'));
    await vi.waitFor(() => expect(find('.composer-send:not([disabled])')).not.toBeNull());
    whileSending = end;
    await tap('.composer-send');
  }
  onTestFinished(() => {
    whileSending = () => {};
  });
  await send(8, 'Kom je morgen?');
  await vi.waitFor(() => expect(messageShown()).toBe(notSent));
  // Emptied so that the check below can't pass on a value from the call before.
  messageAtSending = '';
  await send(9, 'Ja hoor');
  // Writing to 9 leaves the failure of 8 on the screen; the new attempt in 8 itself is what takes
  // it away.
  await vi.waitFor(() => expect(messageAtSending).toBe(notSent));
  await send(8);
  await vi.waitFor(() => expect(messageAtSending).toBe(''));
});

test('a photo', async () => {
  const picture = { FileName: 'etalage.jpg', MimeType: 'image/jpeg', FileContent: new Blob(['picture']) };
  // A fixed GUID, so that the arrival further on can name the same photo.
  const Unsent = newBatch(7, [{ ...FileStructureRec(picture), GUID: 'photo' }]);
  await keepBatch(Unsent);
  const step = showBlock(WB_UploadBackgroundStep2_WithMessage, {
    inputs: { LocalConversationId: 7, Unsent },
  });
  expect(hasUnsavedWork()).toBe(false); // a notification that is tapped takes nothing away
  // The step ends without having sent anything, which leaves the kept batch as the one trace of
  // the photo for UnsentFiles to find.
  step.end();
  const { place, end } = showBlock(UnsentFiles, { inputs: { LocalConversationId: 7 } });
  onTestFinished(end);
  await lookForUnsent(7);
  expect(place.textContent).toContain('Foto niet verstuurd');
  await arrives('photo');
  // The row is written first and the sync told after it, so that whoever listens finds the photo
  // in the store.
  tellSynced(7);
  await vi.waitFor(() => expect(place.textContent).toBe(''));
});

test('a document that a sync brings before its call gives up', async () => {
  const document = { FileName: 'plan.pdf', MimeType: 'application/pdf', FileContent: new Blob(['plan']) };
  const Unsent = newBatch(7, [FileStructureRec(document)]);
  const { tap, end } = showBlock(WB_UploadBackgroundStep2_WithMessage, {
    inputs: { LocalConversationId: 7, Unsent },
  });
  onTestFinished(end);
  // Forgetting the file during the call stands for the sync that has brought it. The failure that
  // follows must then leave it as sent.
  whileSending = () => void forgetFile(Unsent.files[0].Id, Unsent);
  onTestFinished(() => {
    whileSending = () => {};
  });
  await tap('.composer-send');
  await vi.waitFor(() => expect(Unsent).toMatchObject({ isRunning: false, files: [{ IsSent: true }] }));
  // That no message appears can't be waited for, and a check made at once would pass before a late
  // failure had been shown.
  await new Promise((resolve) => setTimeout(resolve, 50)); // the failure is put into words
  expect(messageShown()).toBe('');
});

test('a file that was too large to keep, once it is chosen again: a video gets another name, a document has changed', async () => {
  // The size is the real number of bytes in the content, and the MIME type is the same for each
  // file, so the cases differ in name and size alone.
  const picked = (FileName: string, size: number) => {
    const FileContent = new Blob([new Uint8Array(size)]);
    return newBatch(7, [FileStructureRec({ FileName, MimeType: 'video/quicktime', FileContent })]);
  };
  // A file that is kept, gets through and is forgotten, after which the unsent ones are looked up
  // again.
  const send = async (batch: Batch) => {
    await keepBatch(batch);
    await forgetFile(batch.files[0].Id, batch);
    await lookForUnsent(7);
  };
  const { place, end } = showBlock(UnsentFiles, { inputs: { LocalConversationId: 7 } });
  onTestFinished(end);
  await keepBatch(picked('1_27122026090000.MOV', 3_000_000));
  endAttachmentRuns(); // as the app's end does
  await lookForUnsent(7);
  // One byte more than the lost video makes it another one, so the notice stays. The next has
  // exactly 3,000,000 bytes under a different name and takes the notice away.
  await send(picked('1_27122026090100.MOV', 3_000_001));
  await vi.waitFor(() => expect(place.textContent).toContain('Video niet verstuurd'));
  await send(picked('1_27122026090200.MOV', 3_000_000));
  await vi.waitFor(() => expect(place.textContent).toBe(''));
  await keepBatch(picked('plan.pdf', 3_000_000));
  endAttachmentRuns();
  await lookForUnsent(7);
  // For the document the name decides: 3,100,000 bytes against 3,000,000 still counts as the same
  // plan.pdf.
  await send(picked('plan.pdf', 3_100_000)); // the user has worked on it
  await vi.waitFor(() => expect(place.textContent).toBe(''));
});

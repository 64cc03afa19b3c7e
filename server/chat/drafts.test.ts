// What somebody writes: whatever the line and the app's end do to it, every text arrives once and in its order.
// `SEED=17 npx vitest run server/chat/drafts` repeats a run; `RUNS=500` goes on with the seeds after it.
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { startTestServer } from '../core/testing';
import '../features';
import { makeDemoSettings } from '../libraries/demo';
import { demoStores, demoUsers, makeDemoUsers } from '../users/demo';
import { startGroup } from './groups';
import { Message } from './tables';
import { applications, type ChatPhone, chatPhone, noQuote } from './testing';
import { chance } from './testingLine';

const server = startTestServer();
afterAll(server.close);
/**
 * One phone serves all tests of the file in turn. Each test starts conversations of its own, so a
 * text left over elsewhere can't turn up in its expectations.
 */
let phone: ChatPhone;
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
  phone = await chatPhone(server, demoUsers.sanne);
  vi.spyOn(console, 'error').mockImplementation(() => {}); // the phone logs every loss
});

const newRoom = async () =>
  (
    await startGroup(demoUsers.sanne, demoStores.utrecht, {
      ConversationTitle: 'Lampen',
      userIds: [demoUsers.daan],
    })
  ).id;
/**
 * Reads the server's own table, not the phone's. The filter drops automatic lines, such as the one
 * startGroup writes when the room is made.
 */
const written = async (ConversationId: number) =>
  (await Message.rows((q) => q.where('ConversationId', '=', ConversationId).orderBy('CreatedOn')))
    .filter((message) => message.MessageTypeId === MessageType.text)
    .map((message) => message.Message);

/** The field of one conversation, and somebody who types behind what stands there. */
function fieldOf(id: number) {
  // Asked anew at each use: forgetWriting can come between two uses, and a kept result would then
  // be the one from before it.
  const writing = () => phone.app.writingIn(id);
  return {
    writing,
    type: (words: string) => writing().change(writing().Message.value + words),
    tap: (quote = noQuote) => writing().send(quote, { ...applications, IsFirstMessage: false }),
    /** What the message list does with all that it shows. */
    async look() {
      // The GUIDs are gathered first, because takeOut asks about one GUID at a time and needs its
      // answer at once.
      const shown = new Set((await phone.messages(id)).map((message) => message.Id));
      await writing().takeOut((GUID) => shown.has(GUID));
    },
  };
}

type Field = ReturnType<typeof fieldOf>;

const firstSeed = Number(process.env.SEED) || 1;
/**
 * Without variables the seeds are 1 to 12. SEED=17 alone runs just 17, and with RUNS=500 it runs
 * 17 to 516.
 */
const seeds = Array.from(
  { length: Number(process.env.RUNS) || (process.env.SEED ? 1 : 12) },
  (_, i) => firstSeed + i,
);

test.each(seeds)('no text is lost, doubled or overtaken (seed %i)', async (seed) => {
  const { random, oneOf } = chance(seed);
  const rooms = [];
  // `typed` is what was typed since the last tap, `meant` the texts that must arrive, in order.
  // Two rooms share one line, so their requests mix.
  for (const id of [await newRoom(), await newRoom()])
    rooms.push({ id, ...fieldOf(id), typed: '', meant: [] as string[] });
  // Each request or answer waits here until a step settles it: true lets it through, false loses
  // it.
  const travelling: ((arrives: boolean) => void)[] = [];
  phone.unsteady(() => new Promise((arrive) => travelling.push(arrive)));
  const pause = () => new Promise((done) => setTimeout(done, random(3)));

  for (let step = 0; step < 60; step++) {
    const room = oneOf(rooms);
    // The step before may have called forgetWriting. Until the draft is read again, the field can
    // look empty and the choice of a new line below would be wrong.
    await room.writing().opened;
    const deed = random(11);
    if (deed < 3) {
      // few words, so that some are meant twice; they may go on while earlier ones come back
      const words = oneOf(['ok', 'ja', 'Goed']);
      // Text in the field while nothing was typed has come back from an earlier tap. The new words
      // go on a line of their own, so that they stay apart from it.
      const isNewLine = room.typed === '' && room.writing().Message.value !== '';
      await room.type(isNewLine ? `\n${words}` : words);
      room.typed += words;
    } else if (deed < 6) {
      // A tap with nothing typed adds no expectation, but is still made: it may send again what
      // came back.
      if (room.typed) room.meant.push(room.typed);
      room.typed = '';
      room.tap().catch(() => {}); // one that the app's end cuts off
    } else if (deed < 9) travelling.splice(random(travelling.length), 1)[0]?.(random(3) > 0);
    else if (deed === 10) {
      // a photo takes along what is typed, and a text comes back before it is sent
      const words = room.writing().typed();
      // Losing the oldest trip and pausing gives a text the chance to come back between reading
      // the typed words and giving them away. The words go with the photo, so they are never added
      // to `meant`.
      travelling.shift()?.(false);
      await pause();
      await room.writing().giveAway(words);
      room.typed = '';
    } else if (random(2)) phone.syncMessages(room.id).then(room.look, () => {});
    else {
      // splice(0) empties the list before anything is settled, so a retry that follows from a loss
      // joins the list for later steps.
      for (const arrive of travelling.splice(0)) arrive(false);
      phone.app.endSession(); // what was under way writes nothing any more
      phone.app.forgetWriting();
    }
    await pause();
  }

  // Whatever still hangs must be settled by hand, or its send would never end and the wait below
  // would run into its time limit.
  for (const arrive of travelling.splice(0)) arrive(random(2) > 0);
  phone.unsteady(async () => true);
  for (const { id, writing, tap, typed, meant } of rooms) {
    await writing().opened;
    // The last tap has to wait for this: a text still under way could otherwise come back after it
    // and stay in the field.
    await vi.waitUntil(() => writing().onTheirWay.value.length === 0);
    if (typed) meant.push(typed);
    await tap();
    const { LocalConversationSentText } = phone.app.tables;
    await expect
      .poll(() => LocalConversationSentText.count((q) => q.where('ConversationId', '=', id)))
      .toBe(0);
    // Compared as joined lines, because texts that came back may go out together: “ok” and “ja”
    // may arrive as one message “ok\nja”, which equals the two meant texts joined.
    expect((await written(id)).join('\n')).toBe(meant.join('\n'));
    expect(writing().Message.value).toBe('');
  }
});

test('only the very same words and quote are the same text: what is changed arrives too', async () => {
  const quote = (ReplyMsgGUID: string) => ({ ...noQuote, ReplyMsgGUID });
  // Each case gives what happens to a “Ja” that came back, and the texts the server must hold
  // after one more tap. The server already has the first “Ja”, so a second one in the list means
  // it counted as a new text.
  const cases = {
    'left as it is': [async () => {}, ['Ja']],
    'another word': [async (field: Field) => field.type('mila'), ['Ja', 'Jamila']],
    'typed anew': [
      async (field: Field) => {
        await field.writing().change('');
        await field.type('Ja');
      },
      ['Ja', 'Ja'],
    ],
    'its quote taken away': [async (field: Field) => field.writing().dropQuote('a'), ['Ja', 'Ja']],
    'its quote taken away after more was typed': [
      async (field: Field) => {
        await field.type('\nhoor');
        await field.writing().dropQuote('a');
      },
      ['Ja', 'Ja\nhoor'],
    ],
    'the quote of what was typed behind it taken away': [
      async (field: Field) => {
        // The line break keeps “hoor” apart from the “Ja” that came back. Dropping quote b leaves
        // that “Ja” as it was, so just “hoor” is new; dropping a, as above, makes one new text of
        // both.
        await field.type('\nhoor');
        await field.writing().dropQuote('b');
      },
      ['Ja', 'hoor'],
    ],
    'another quote': [async (field: Field) => field.tap(quote('b')), ['Ja', 'Ja']],
    'another quote, taken away': [async (field: Field) => field.writing().dropQuote('b'), ['Ja', 'Ja']],
  } as const;
  for (const [name, [change, expected]] of Object.entries(cases)) {
    const id = await newRoom();
    const field = fieldOf(id);
    await field.writing().opened;
    await field.type('Ja');
    // the server has it, and the phone never hears of that
    phone.unsteady(async (_path, what) => what === 'request');
    expect(await field.tap(quote('a'))).not.toBe('');
    phone.unsteady(async () => true);
    // The starting point of each case: the phone takes the send for failed, and both words and
    // quote are back in the field.
    expect([field.writing().Message.value, field.writing().lastQuoted.value], name).toEqual(['Ja', 'a']);
    await change(field);
    await field.tap();
    expect(await written(id), name).toEqual(expected);
  }
});

test.each(['request', 'answer'])(
  'a text whose %s the line drops once arrives once, and its writer notices nothing',
  async (lost) => {
    const id = await newRoom();
    const { writing, type, tap } = fieldOf(id);
    await type('Ik kom eraan');
    const ways: string[] = [];
    // push returns the new length, so the first trip is lost for “request” and the second for
    // “answer”; all later ones pass. The retry happens within the one tap.
    phone.unsteady(async (_path, what) => ways.push(what) !== (lost === 'request' ? 1 : 2));
    expect([await tap(), writing().Message.value, await written(id)]).toEqual(['', '', ['Ik kom eraan']]);
  },
);

test('what is typed while a busy phone still reads the draft stands behind it', async () => {
  const { writing, type } = fieldOf(await newRoom());
  await writing().opened;
  await type('Neem jij de lampen');
  for (const _start of [1, 2]) {
    // type follows without waiting for `opened`, so the words come in before the draft is read. In
    // the second round that draft already holds the first “mee”.
    phone.app.forgetWriting();
    await type('mee');
  }
  expect(writing().Message.value).toBe('Neem jij de lampen\nmee\nmee');
});

test('a text that is sent while a busy phone still reads another that came back doubles neither', async () => {
  const id = await newRoom();
  const { writing, type, tap, look } = fieldOf(id);
  await writing().opened;
  let [ways, giveUp] = [0, (_failure: Error) => {}];
  const waiting = new Promise<boolean>((_arrive, fail) => {
    giveUp = fail;
  });
  // the server has both, and the phone never hears of that
  phone.unsteady(async () => [true, false, true, false, true, waiting][ways++]);
  // “Goed” uses up the first four trips: two requests arrive and both answers are lost, after
  // which it comes back. “Tot zo” takes the fifth, and its answer hangs on the sixth.
  await type('Goed');
  await tap();
  phone.app.forgetWriting();
  void type('Tot zo');
  void tap().catch(() => {});
  // Six trips asked for means that the server has “Tot zo” too, while its answer is still held.
  // Giving up sooner would test another case.
  await vi.waitUntil(() => ways === 6);
  phone.app.forgetWriting();
  giveUp(new Error('time-out'));
  phone.unsteady(async () => true);
  await writing().opened;
  expect(writing().Message.value).toBe('Tot zo\nGoed');
  // The sync brings both messages to the phone, and look then takes their texts out of the field
  // by GUID.
  await phone.syncMessages(id);
  await look();
  expect(writing().Message.value).toBe('');
});

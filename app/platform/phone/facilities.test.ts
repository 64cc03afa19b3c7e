// @vitest-environment happy-dom
// @vitest-environment-options { "url": "http://localhost:8080/Velaro/FeedList" }
import { afterEach, expect, test, vi } from 'vitest';
import { whenSessionEnds } from '../calls/serverCall';
import { CommunicationFailure } from '../failures';
import { answer, cancelled, missing } from './answer';
import { openBrowser } from './browser';
import { showConfirm } from './dialogs';
import { copyFile, deleteFile, holdFile, readFile, safeFileName, writeFile } from './files';
import { isOnline, onNetworkChange } from './network';
import { ownAddress } from './ownAddress';
import { isCovered, pressBackKey } from './platform';
import { Camera } from './plugins';
import { startUpload, transfers } from './transfer';

// Stubbed globals and fake timers outlive a test, and would otherwise reach the ones after it.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

vi.mock('vant/es/dialog/style', () => ({}));
// as the real ones do, it answers to every name
vi.mock('@capacitor/camera', () => ({
  Camera: new Proxy(
    {},
    {
      // Called with an argument, a method rejects with the `source` in it; called without one, it
      // never settles. Even `then` is such a method, which makes the bare object unfit to pass
      // through a promise.
      get: () => (given?: { source: object }) =>
        given ? Promise.reject(given.source) : new Promise(() => {}),
    },
  ),
}));
/**
 * The error to fail with travels in `source`, where the mock above picks it up.
 */
const failingCamera = (source: any) => answer(() => Camera.getPhoto({ resultType: 'uri', source }));

// A dialog that is replaced or left by Back ends with '', which is not among the buttons: index -1
// plus 1 gives 0. The confirm button has index 0 and gives 1.
test('a question in the page is answered by a button, and left by Back or for the next one', async () => {
  // The dialog's code is imported on demand, so the page is covered only some time after
  // showConfirm is called.
  const isOpen = () => vi.waitFor(() => expect(isCovered()).toBe(true));
  const first = showConfirm('Weggaan?');
  await isOpen();
  const second = showConfirm('Zeker weten?');
  expect(await first).toBe(0);
  pressBackKey();
  expect([await second, isCovered()]).toEqual([0, false]);
  const third = showConfirm('Echt?');
  await isOpen();
  document.querySelector<HTMLElement>('.van-dialog__confirm')!.click();
  expect([await third, isCovered()]).toEqual([1, false]);
});

test('a plug-in passes through a promise, fails in Dutch, and is not waited for for ever', async () => {
  // Resolving a promise with an object looks up its `then`; this line would hang if the plug-in
  // passed on the one from the mock.
  const camera = await Promise.resolve(Camera);
  expect((await failingCamera({ message: 'User denied access to camera' })).message).toMatch(
    /Geef Velaro toegang/,
  );
  expect((await failingCamera({ message: 'Out of memory' })).message).toMatch(/lukt nu niet/);
  vi.useFakeTimers();
  const silent = answer(camera.checkPermissions);
  // The time limit is set only after some asynchronous steps. Running the timers before it exists
  // would run nothing, and the answer would never come.
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1));
  await vi.runAllTimersAsync();
  expect((await silent).code).toBe('failed');
});

test('a browser gives an address that comes later the window of the tap, or closes it', async () => {
  const opened = { document: document.implementation.createHTMLDocument(), opener: window, closed: false };
  const close = vi.fn();
  // Each call gives a copy, so cutting `opener` on one window leaves the next intact, while
  // `closed` has the value it holds at the time of opening. The document is shared, so one
  // listener hears the clicks in all of them.
  const open = vi.fn((): object | null => ({ ...opened, close }));
  vi.stubGlobal('open', open);
  const shown = vi.fn();
  opened.document.addEventListener('click', (event) => {
    event.preventDefault();
    shown((event.target as HTMLAnchorElement).href);
  });

  let tell = (_address: string) => {};
  const address = new Promise<string>((done) => {
    tell = done;
  });
  const opening = openBrowser(address);
  // Checked before the address is told and without an await in between: the window has to open
  // within the tap itself.
  expect(open).toHaveBeenCalledTimes(1);
  tell('https://vora.test/a');
  expect((await opening).code).toBe('0');
  expect([shown.mock.calls, open.mock.results[0].value.opener]).toEqual([[['https://vora.test/a']], null]);
  expect(close).not.toHaveBeenCalled();

  // The window is already open when the address turns out to be refused or never comes, so each of
  // these two failures must close it again.
  expect((await openBrowser(Promise.resolve('javascript:alert(1)'))).code).toBe('failed');
  expect((await openBrowser(Promise.reject(new CommunicationFailure('offline')))).code).toBe('disconnected');
  expect(close).toHaveBeenCalledTimes(2);
  // Stands for a user who closes the waiting window before the address arrives: that counts as
  // cancelling, and no link is clicked.
  opened.closed = true;
  expect((await openBrowser(Promise.resolve('https://vora.test/a'))).code).toBe('cancelled');
  open.mockReturnValue(null);
  expect((await openBrowser(Promise.resolve('https://vora.test/a'))).message).toMatch(/pop-ups/);
  expect(shown).toHaveBeenCalledTimes(1);
});

test('whatever ends a facility becomes an answer', async () => {
  // Promise.all would reject at the first failure, so getting this list at all shows that none of
  // the answers rejects. The last one throws a plain string, whose text becomes the message.
  const codes = await Promise.all([
    answer(() => 7),
    answer(() => Promise.reject(cancelled())),
    answer(() => Promise.reject(missing('De camera'))),
    failingCamera({ message: 'User cancelled photos app' }),
    failingCamera({ message: 'not implemented', code: 'UNIMPLEMENTED' }),
    answer(() => Promise.reject('disk full')),
  ]);
  expect(codes.map(({ code }) => code)).toEqual([
    '0',
    'cancelled',
    'missing',
    'cancelled',
    'missing',
    'failed',
  ]);
  expect(codes[5].message).toBe('disk full');
});

test.each([
  ['rooster week 3.pdf', 'rooster week 3.pdf'],
  ['../../velaro.db', 'velaro.db'],
  ['C:\\temp\\foto.jpg', 'foto.jpg'],
  ['rekening\u202efdp.exe\n', 'rekeningfdp.exe'],
  ['..', 'bestand'],
  ['map/', 'bestand'],
])('a file called %j is kept as %j', (given, kept) => expect(safeFileName(given)).toBe(kept));

test('a picked file has an address until it is deleted', async () => {
  // The name passed along wins over the file's own "x", and its space is encoded in the address
  // but not in the name that readFile gives.
  const file = holdFile(new File(['hallo'], 'x', { type: 'text/plain' }), 'a b.txt');
  expect(file.uri).toMatch(/\/a%20b\.txt$/);
  expect((await readFile(file.uri)).value).toMatchObject({ name: 'a b.txt', type: 'text/plain', size: 5 });
  expect((await deleteFile(file.uri)).code).toBe('0');
  expect((await readFile(file.uri)).code).toBe('failed');
  expect((await copyFile(file.uri, 'copy.txt')).code).toBe('failed');
});

test('a browser whose private file system no page can write to, as that of iPhones, keeps files all the same', async () => {
  // The file handle here is an empty object, so it has no createWritable. Writing twice under one
  // name, with 5 and then 7 characters, shows that the second content is what is read back.
  vi.stubGlobal('navigator', {
    storage: { getDirectory: async () => ({ getDirectoryHandle: async () => ({}) }) },
  });
  for (const text of ['eerst', 'daarna']) {
    const written = await writeFile('a b.txt', new Blob([text]));
    expect((await readFile(written.value!)).value).toMatchObject({ name: 'a b.txt', size: text.length });
  }
});

test.each([
  ['https://localhost/KOVA/Privacy.aspx?a=1', 'http://localhost:8080/KOVA/Privacy.aspx?a=1'],
  ['https://localhost', 'http://localhost:8080'],
  ['http://localhost:9000/other', 'http://localhost:9000/other'],
  ['https://vora.example/localhost/x', 'https://vora.example/localhost/x'],
  ['/files/3', '/files/3'],
])('the address %s leads to %s', (given, real) => expect(ownAddress(given)).toBe(real));

test('the network is told of once for each change', () => {
  const heard: boolean[] = [];
  const stop = onNetworkChange((online) => heard.push(online));
  // The second "offline" changes nothing and is not passed on. After stop() the listener hears no
  // more, though isOnline still follows the network.
  for (const type of ['offline', 'offline', 'online']) window.dispatchEvent(new Event(type));
  stop();
  window.dispatchEvent(new Event('offline'));
  expect(heard).toEqual([false, true]);
  expect(isOnline()).toBe(false);
});

/** What the browser does with a request, by hand. */
class Request extends EventTarget {
  static last: Request;
  upload = Object.assign(new EventTarget(), {
    onprogress: (_event: { loaded: number; total: number }) => {},
  });
  headers: Record<string, string> = {};
  timeout = 0;
  status = 0;
  responseText = '';
  onload = () => {};
  onerror = () => {};
  ontimeout = () => {};
  onabort = () => {};
  address = '';
  form?: FormData;
  constructor() {
    super();
    Request.last = this;
  }
  open(_method: string, address: string) {
    this.address = address;
  }
  setRequestHeader(name: string, value: string) {
    this.headers[name] = value;
  }
  send(form: FormData) {
    this.form = form;
  }
  /**
   * As in a real browser, aborting before send fires no event, so the code under test cannot count
   * on onabort alone.
   */
  abort() {
    if (this.form) this.onabort();
  }
  /**
   * Tells both the handler property and the listeners, since a request can be followed either way.
   */
  moved(loaded: number, total: number) {
    this.upload.onprogress({ loaded, total });
    this.upload.dispatchEvent(new Event('progress'));
  }
  answer(status: number, body: string) {
    Object.assign(this, { status, responseText: body });
    this.onload();
  }
}
/** The next upload is on its way. */
async function sent() {
  // Waits for the form rather than for the request, which exists before its headers and content
  // are set. Clearing `last` afterwards keeps the next call from returning the same request.
  await vi.waitFor(() => expect(Request.last?.form).toBeDefined());
  const { last } = Request;
  Request.last = undefined as never;
  return last;
}

test('an upload sends the file with its headers and tells how far it is and how it ends', async () => {
  vi.stubGlobal('XMLHttpRequest', Request);
  const { uri } = holdFile(new Blob(['video']), 'clip.mov');
  const address = 'https://localhost/Pat/rest/upload';
  const transfer = startUpload({ address, file: uri, type: 'video/quicktime', headers: { GUID: 'a1' } });
  const request = await sent();
  expect(request.address).toBe('http://localhost:8080/Pat/rest/upload');
  expect(request.headers).toMatchObject({ GUID: 'a1' });
  expect(request.form!.get('file')).toMatchObject({ name: 'clip.mov', type: 'video/quicktime', size: 5 });
  // The form adds 300 bytes to the 5 of the file. At 300 of 305 nothing of the file counts as
  // sent, at 302 it is 2 of 5.
  request.moved(300, 305); // with the form around the file
  expect([...transfers]).toMatchObject([{ sent: 0, total: 5 }]);
  request.moved(302, 305);
  expect([...transfers]).toMatchObject([{ sent: 2, total: 5 }]);
  request.answer(200, '{}');
  expect((await transfer.done).value).toEqual({ status: 200, body: '{}' });
  expect(transfers.size).toBe(0);
});

const upload = (size = 1) => startUpload({ address: '/upload', file: new Blob([new Uint8Array(size)]) });

test('whatever moves puts off the end of an upload', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('XMLHttpRequest', Request);
  upload(10);
  const small = await sent();
  upload(5_000_000);
  const large = await sent();
  expect([small.timeout, large.timeout].map((wait) => Math.round(wait / 1000))).toEqual([20, 60]);
  vi.advanceTimersByTime(15_000);
  small.moved(5, 10);
  // A request's timeout counts from its start, not from the last progress. Movement after 15
  // seconds therefore has to raise it to 15 + 20 = 35 to give another 20 seconds.
  expect(Math.round(small.timeout / 1000)).toBe(35);
});

// A refusal keeps the server's own message. Status 200 alone does not prove arrival: a body that
// is not JSON did not come from the expected server, so the outcome is unknown.
test.each([
  ['is refused', 413, '{"error":{"code":"too-large","message":"Te groot."}}', 'failed', 'Te groot.'],
  ['meets a page on the way', 200, '<html>', 'disconnected', 'De verbinding is verbroken.'],
])('an upload that %s ends with its reason', async (_case, status, body, code, message) => {
  vi.stubGlobal('XMLHttpRequest', Request);
  const { done } = upload();
  (await sent()).answer(status, body);
  expect(await done).toEqual({ code, message });
});

test('an upload in a session that has ended goes again in the next one', async () => {
  vi.stubGlobal('XMLHttpRequest', Request);
  const refused = '{"error":{"code":"not-signed-in","message":"Je bent niet ingelogd."}}';
  const renew = vi.fn(async () => true);
  whenSessionEnds(renew);
  const { done } = upload();
  (await sent()).answer(401, refused);
  // This resolves only if a second request is really sent, after renew has answered true.
  (await sent()).answer(200, '{}');
  expect([(await done).code, renew.mock.calls.length]).toEqual(['0', 1]);

  // When renewing itself fails on the connection, the upload ends with that reason and not with
  // the server's refusal.
  renew.mockRejectedValue(new CommunicationFailure('the directory cannot be reached'));
  const other = upload();
  (await sent()).answer(401, refused);
  expect(await other.done).toEqual({ code: 'disconnected', message: 'De verbinding is verbroken.' });
});

test('an upload that breaks off, falls silent, is stopped or lacks its file ends with its reason', async () => {
  vi.stubGlobal('XMLHttpRequest', Request);
  const broken = upload();
  (await sent()).onerror();
  const silent = upload();
  (await sent()).ontimeout();
  // One is stopped at once and the other after a request has gone out, so that stopping is tried
  // on both sides of sending.
  const [stopped, stoppedLater] = [upload(), upload()];
  stopped.abort();
  await sent();
  stoppedLater.abort();
  // No file is held under this address, and nobody here answers a request for it: the upload has
  // to end by itself.
  const gone = startUpload({ address: '/upload', file: 'picked://gone/x' });
  const ends = await Promise.all([broken, silent, stopped, stoppedLater, gone].map(({ done }) => done));
  expect(ends.map(({ code }) => code)).toEqual([
    ...['disconnected', 'disconnected', 'cancelled', 'cancelled', 'failed'],
  ]);
});

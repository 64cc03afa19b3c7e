// Keeps the files of one version of the app on the phone, so that it opens without a network, and fetches those of
// the next version behind it. The browser compares this file with the server's; the build writes the list into it.
const worker = self as unknown as ServiceWorkerGlobalScope & {
  filesOfVersion: { version: string; files: string[] };
};
const { version, files } = worker.filesOfVersion;
const page = '/index.html';
const prefix = 'velaro files ';
const kept = () => caches.open(prefix + version);

/** Everything that is still missing, some at a time. What is there stays when it breaks off, and the next try goes on. */
async function fetchFiles() {
  const cache = await kept();
  const waiting = [...files];
  let completed = 0;
  async function fetchNext(): Promise<void> {
    const file = waiting.shift();
    if (file === undefined) return;
    if (!(await cache.match(file))) await cache.put(file, await find(file));
    completed += 1;
    await tell(completed);
    return fetchNext();
  }
  await Promise.all([fetchNext(), fetchNext(), fetchNext(), fetchNext()]);
}

/** Tells the open pages how much of a new version has come. */
async function tell(completed: number) {
  for (const client of await worker.clients.matchAll({ includeUncontrolled: true }))
    client.postMessage({ completed, total: files.length });
}

/** The name of a file in `assets` changes with its content, so one of an older version is as good. */
async function find(file: string): Promise<Response> {
  const isNamedByContent = file.startsWith('/assets/');
  const older = isNamedByContent && (await caches.match(file));
  const response = older || (await fetch(file, { cache: isNamedByContent ? 'default' : 'no-cache' }));
  if (!response.ok) throw new Error(`${file} answers ${response.status}`);
  return response;
}

async function forgetOlderVersions() {
  for (const name of await caches.keys())
    if (name.startsWith(prefix) && name !== prefix + version) await caches.delete(name);
  await worker.clients.claim();
}

/**
 * The server may say anew what its pages may load. Another page is another version of the app; answers whether it is.
 */
async function renewPage(): Promise<boolean> {
  const cache = await kept();
  const [mine, theirs] = await Promise.all([cache.match(page), fetch(page, { cache: 'no-cache' })]);
  const copy = theirs.clone();
  if (!theirs.ok) return false;
  // a full phone may have lost mine: that makes theirs no other version
  if (mine && (await mine.text()) !== (await theirs.text())) return true;
  await cache.put(page, copy);
  return false;
}
let isPageNew = Promise.resolve(false);

/** A full phone loses files that were kept: they come back once there is room. */
async function fetchAgain(file: string, request: Request): Promise<Response> {
  const response = await fetch(request);
  if (response.ok && file !== page) {
    const copy = response.clone();
    void kept()
      .then((cache) => cache.put(file, copy))
      .catch(() => {});
  }
  return response;
}

worker.addEventListener('install', (event) => event.waitUntil(fetchFiles()));
worker.addEventListener('activate', (event) => event.waitUntil(forgetOlderVersions()));
worker.addEventListener('message', (event) => {
  if (event.data === 'take over') void worker.skipWaiting();
  // the browser itself takes its time before it looks
  if (event.data === 'is there a newer version?')
    event.waitUntil(isPageNew.then((isNew) => (isNew ? tell(0) : undefined)));
});
worker.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== location.origin) return;
  const isScreen = request.mode === 'navigate' && /^\/(Velaro\/|$)/.test(pathname);
  const file = isScreen ? page : pathname;
  if (!files.includes(file)) return;
  const found = kept().then((cache) => cache.match(file));
  // a browser that cannot look, as on a full phone, still has a line
  event.respondWith(found.catch(() => undefined).then((copy) => copy ?? fetchAgain(file, request)));
  if (!isScreen) return;
  isPageNew = renewPage().catch(() => false);
  event.waitUntil(isPageNew);
});

// The engine writes a change to its log in two pieces for every page, and in a browser each piece can be a journey to
// another process. Here the pieces wait for the last one of their commit, and go as one.

export interface StoreFile {
  write(bytes: Uint8Array, where: { at: number }): number;
  read(bytes: Uint8Array, where: { at: number }): number;
  getSize(): number;
  truncate(size: number): void;
  flush(): void;
  close(): void;
}

/** What stands before each page in the log. Its second number is 0 for all but the last page of a commit. */
const isHeader = (bytes: Uint8Array) => bytes.length === 24;
const endsCommit = (header: Uint8Array) => header.subarray(4, 8).some(Boolean);

/** Whether the phone refused what was written last. */
export const phone = { isFull: false };

/** Changes the file's methods. A commit still ends with its bytes written, or hears why they are not. */
export function writeWholeCommits(file: StoreFile): void {
  const writeNow = file.write.bind(file);
  function write(bytes: Uint8Array, where: { at: number }): number {
    phone.isFull = true;
    // a full one may take a part without a word
    if (writeNow(bytes, where) !== bytes.byteLength) throw new Error('the store could not write everything');
    phone.isFull = false;
    return bytes.byteLength;
  }
  let waiting: Uint8Array[] = [];
  let [from, until] = [0, 0];

  function writeWaiting() {
    if (waiting.length === 0) return;
    const whole = new Uint8Array(until - from);
    let at = 0;
    for (const piece of waiting) {
      whole.set(piece, at);
      at += piece.length;
    }
    waiting = [];
    write(whole, { at: from });
  }

  file.write = (bytes, { at }) => {
    if (at !== until) writeWaiting();
    const before = waiting.at(-1);
    const header = before && isHeader(before) ? before : undefined;
    if (!before && (!isHeader(bytes) || endsCommit(bytes))) return write(bytes, { at });
    if (!before) from = at;
    waiting.push(bytes.slice());
    until = at + bytes.length;
    if (header ? endsCommit(header) : !isHeader(bytes)) writeWaiting();
    return bytes.length;
  };
  const afterWaiting =
    <A extends unknown[], R>(step: (...given: A) => R) =>
    (...given: A): R => {
      writeWaiting();
      return step.apply(file, given);
    };
  file.read = afterWaiting(file.read);
  file.getSize = afterWaiting(file.getSize);
  file.truncate = afterWaiting(file.truncate);
  file.flush = afterWaiting(file.flush);
  file.close = afterWaiting(file.close);
}

/** For every file that this thread opens from now on: the engine opens its own. */
export function gatherWrites(): void {
  const { createSyncAccessHandle } = FileSystemFileHandle.prototype;
  FileSystemFileHandle.prototype.createSyncAccessHandle = async function () {
    const file = await createSyncAccessHandle.call(this);
    writeWholeCommits(file);
    return file;
  };
}

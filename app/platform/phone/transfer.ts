// Sends files to the server, each on its own and apart from the screen that started it.
import { shallowReactive } from 'vue';
import { openRequest } from '../calls/request';
import { inSession } from '../calls/serverCall';
import { patienceFor } from '../calls/silence';
import { ServerFailure, type ServerFailureCode } from '../failures';
import { type Answer, answer, cancelled, disconnected, valueOf } from './answer';
import { readFile } from './files';
import { ownAddress } from './ownAddress';

export interface Upload {
  address: string;
  /** Address of the file on the phone, or its content. */
  file: string | Blob;
  fileName?: string;
  type?: string;
  /** Name of the form's part that holds the file. */
  field?: string;
  headers?: Record<string, string>;
}

export interface Transfer {
  /** Bytes that have left the app; the server has the file only when `done` says so. */
  sent: number;
  total: number;
  /**
   * Ends when the server has answered, or when nothing moves any more; never fails. "failed": the server has not taken
   * the file, and `message` says why. "disconnected": nobody knows whether it has.
   */
  done: Promise<Answer<{ status: number; body: string }>>;
  abort(): void;
}

/** The transfers under way, which end with the session; those of videos too. */
export const transfers = new Set<Pick<Transfer, 'abort'>>();

export const isTransferAvailable = (): boolean => typeof XMLHttpRequest !== 'undefined';

/** Starts at once and hands back the transfer; how it ends stands in `done`. */
export function startUpload(upload: Upload): Transfer {
  let request: XMLHttpRequest | undefined;
  let aborted = false;
  const transfer: Transfer = shallowReactive({
    sent: 0,
    total: 0,
    done: answer(() => inSession(send)).finally(() => transfers.delete(transfer)),
    abort() {
      aborted = true;
      request?.abort();
    },
  });
  transfers.add(transfer);
  return transfer;

  async function send() {
    const { file, form } = await contentOf(upload);
    transfer.total = file.size;
    const opened = await openRequest('POST', ownAddress(upload.address), patienceFor(file.size));
    if (aborted) throw cancelled();
    request = opened;
    return new Promise<{ status: number; body: string }>((resolve, reject) => {
      for (const [name, text] of Object.entries(upload.headers ?? {})) opened.setRequestHeader(name, text);
      // the form around the file travels too
      opened.upload.onprogress = ({ loaded, total }) => {
        transfer.sent = Math.max(0, loaded - (total - file.size));
      };
      opened.onload = () => {
        const { status, responseText: body } = opened;
        const answered = answerIn(body);
        if (!answered) reject(disconnected());
        else if (answered.error) reject(new ServerFailure(answered.error.code, answered.error.message));
        else resolve({ status, body });
      };
      opened.onerror = opened.ontimeout = () => reject(disconnected());
      opened.onabort = () => reject(cancelled());
      opened.send(form);
    });
  }
}

async function contentOf({ file: given, fileName, type, field = 'file' }: Upload) {
  const read = typeof given === 'string' ? valueOf(await readFile(given)) : undefined;
  const content = read ? read.content : (given as Blob);
  const name = fileName ?? read?.name ?? 'bestand';
  const file = new File([content], name, { type: type || content.type });
  const form = new FormData();
  form.append(field, file);
  return { file, form };
}

/** Undefined for the page of a gateway or a captive portal on the way: the server itself answers in JSON. */
function answerIn(body: string): { error?: { code: ServerFailureCode; message: string } } | undefined {
  try {
    return Object(JSON.parse(body));
  } catch {
    return undefined;
  }
}

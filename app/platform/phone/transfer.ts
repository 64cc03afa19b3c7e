// Sends files to the server, each on its own and apart from the screen that started it.
import { shallowReactive } from 'vue';
import { type Answer, answer, cancelled, valueOf } from './answer';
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
  sent: number;
  total: number;
  /** Ends when the server has answered; never fails. */
  done: Promise<Answer<{ status: number; body: string }>>;
  abort(): void;
}

/** The transfers under way, for whoever shows them. */
export const transfers = shallowReactive(new Set<Transfer>());

export const isTransferAvailable = (): boolean => typeof XMLHttpRequest !== 'undefined';

/** Starts at once and hands back the transfer; how it ends stands in `done`. */
export function startUpload(upload: Upload): Transfer {
  const request = new XMLHttpRequest();
  let aborted = false;
  const transfer: Transfer = shallowReactive({
    sent: 0,
    total: 0,
    done: answer(() => send()).finally(() => transfers.delete(transfer)),
    abort() {
      aborted = true;
      request.abort();
    },
  });
  transfers.add(transfer);
  return transfer;

  async function send() {
    const form = await formOf(upload);
    if (aborted) throw cancelled();
    return new Promise<{ status: number; body: string }>((resolve, reject) => {
      request.open('POST', ownAddress(upload.address));
      request.withCredentials = true;
      request.setRequestHeader('x-velaro', '1');
      for (const [name, text] of Object.entries(upload.headers ?? {})) request.setRequestHeader(name, text);
      request.upload.onprogress = ({ loaded, total }) => Object.assign(transfer, { sent: loaded, total });
      request.onload = () => {
        const { status, responseText: body } = request;
        if (status >= 200 && status < 300) resolve({ status, body });
        else reject(new Error(refusalIn(body)));
      };
      request.onerror = () => reject(new Error('De verbinding is verbroken.'));
      request.onabort = () => reject(cancelled());
      request.send(form);
    });
  }
}

async function formOf({ file, fileName, type, field = 'file' }: Upload): Promise<FormData> {
  const read = typeof file === 'string' ? valueOf(await readFile(file)) : undefined;
  const content = read ? read.content : (file as Blob);
  const name = fileName ?? read?.name ?? 'bestand';
  const form = new FormData();
  form.append(field, new File([content], name, { type: type || content.type }));
  return form;
}

function refusalIn(body: string): string {
  try {
    return JSON.parse(body).error.message;
  } catch {
    return 'De server heeft het bestand niet aangenomen.';
  }
}

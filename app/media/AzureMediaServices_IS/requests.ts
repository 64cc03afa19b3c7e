// Requests to the media service and its storage. They go there directly, and end on a line that has gone.
import { BinaryDataToText } from '#app/media/BinaryData_ClientSide_CW/conversions';
import { CommunicationFailure, logError } from '#app/platform';
import { accessHeaders } from '#app/platform/calls/access';
import { endInSilence, patienceFor } from '#app/platform/calls/silence';
import { isTransferAvailable, transfers } from '#app/platform/phone/transfer';
import { untilLogout } from '#app/platform/untilLogout';
import { FetchAPI_dataRec, type HTTPRequestRec } from './records';

/** The service answered that a request did not succeed. */
export class RequestFailure extends Error {
  override name = 'RequestFailure';
  constructor(
    readonly status: number,
    /** Why the service refused, in words for the user; "" when it gave none. */
    readonly reason = '',
  ) {
    super(`Fetch API request failed. Status code: ${status}`);
  }
}

/** Only our own server has these codes, and speaks Dutch. */
async function reasonIn(answer: Response): Promise<string> {
  const error = (await answer.json().catch(() => undefined))?.error;
  return ['forbidden', 'too-large', 'too-many'].includes(error?.code) ? String(error.message) : '';
}

export type OnProgress = (sent: number, total: number) => void;
interface FetchRequest {
  url: string;
  data: FetchAPI_dataRec;
  /** Sent as it is; without it the object is the body. */
  body?: string;
  bodyBlob?: Blob;
  onProgress?: OnProgress;
}

/** The browser's `fetch` does not tell whether anything moves. */
const sendFile = ({ url, data, bodyBlob, onProgress }: FetchRequest, headers: Record<string, string>) =>
  new Promise<Response>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open(data.method, url);
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ loaded, total }) => onProgress?.(loaded, total);
    endInSilence(request, patienceFor(bodyBlob!.size));
    request.onload = () => resolve(new Response(request.responseText || null, { status: request.status }));
    request.onerror = request.ontimeout = request.onabort = () => reject(new Error('no connection'));
    request.onloadend = () => transfers.delete(request);
    transfers.add(request);
    request.send(bodyBlob);
  });

/** Ends with the text of the answer, with a `RequestFailure`, or without an answer as a `CommunicationFailure`. */
export const ExecuteFetchRequest = (request: FetchRequest): Promise<string> =>
  untilLogout(() => execute(request));

async function execute(request: FetchRequest): Promise<string> {
  const { url, data, body, bodyBlob } = request;
  try {
    const given = Object.entries(data).filter(([, value]) => value);
    const options: RequestInit = Object.fromEntries(given);
    const own = await accessHeaders(url); // where our own server plays the service
    const headers = { ...(data.headers && JSON.parse(data.headers)), ...own };
    const signal = AbortSignal.timeout(patienceFor(0));
    const answer = await (bodyBlob && !body && isTransferAvailable()
      ? sendFile(request, headers)
      : fetch(url, { ...options, headers, body: body || bodyBlob, signal }));
    if (answer.ok) return await answer.text();
    throw new RequestFailure(answer.status, await reasonIn(answer));
  } catch (error) {
    if (error instanceof RequestFailure) throw error;
    throw new CommunicationFailure(error instanceof Error ? error.message : String(error));
  }
}

/** The whole address and the options that a request describes. */
function described({ BaseURL, URLPath, URLQueryParameters, HTTPMethod, Headers }: HTTPRequestRec) {
  const query = URLQueryParameters.map(({ Name, Value }) => `${Name}=${Value}`).join('&');
  const headers = JSON.stringify(Object.fromEntries(Headers.map(({ Name, Value }) => [Name, Value])));
  return {
    url: BaseURL + URLPath + (query && `?${query}`),
    data: FetchAPI_dataRec({ method: HTTPMethod, headers }),
  };
}

/** Query values are written as they must stand in the address. */
export const AzureMediaServicesRequest = (Request: HTTPRequestRec): Promise<string> =>
  ExecuteFetchRequest({
    ...described(Request),
    body: Request.RequestText || BinaryDataToText(Request.RequestBinary),
  });

interface BlobRequest {
  Request: HTTPRequestRec;
  Blob?: Blob;
  Body?: string;
  onProgress?: OnProgress;
}
export const BlobStorageRequest = ({ Request, Blob, Body, onProgress }: BlobRequest): Promise<string> =>
  ExecuteFetchRequest({ ...described(Request), body: Body, bodyBlob: Blob, onProgress });

/** Turns a data address into a binary object of the type that it names. */
export async function CreateBlob(base64DataUri: string): Promise<{ blob?: Blob; ErrorMessage: string }> {
  let answer: Response;
  try {
    answer = await fetch(base64DataUri);
  } catch (error) {
    logError('CreateBlob', `An error occurred: ${error}`);
    return { ErrorMessage: error instanceof Error ? error.message : String(error) };
  }
  try {
    return { blob: await answer.blob(), ErrorMessage: '' };
  } catch {
    return { ErrorMessage: 'Cannot create blob ' };
  }
}

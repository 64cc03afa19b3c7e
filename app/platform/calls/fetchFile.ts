import { CommunicationFailure, ServerFailure } from '../failures';

/** A slow line may take as long as it needs; one on which nothing comes for so long has gone. */
const silence = 20_000;

/** The bytes at a signed address of the server, beside the calls and without their time-out. */
export const fetchFile = (address: string) =>
  new Promise<Blob>((resolve, reject) => {
    const request = new XMLHttpRequest();
    let timer: ReturnType<typeof setTimeout>;
    request.onloadstart = request.onprogress = () => {
      clearTimeout(timer);
      timer = setTimeout(() => request.abort(), silence);
    };
    request.onloadend = () => {
      clearTimeout(timer);
      if (request.status === 200) resolve(request.response);
      else if (request.status) reject(new ServerFailure('fault', `a file answered ${request.status}`));
      else reject(new CommunicationFailure('no connection'));
    };
    request.open('GET', address);
    request.responseType = 'blob';
    request.send();
  });

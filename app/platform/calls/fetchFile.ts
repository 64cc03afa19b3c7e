import { CommunicationFailure, ServerFailure } from '../failures';
import { untilLogout } from '../untilLogout';
import { withPass } from './access';
import { endInSilence } from './silence';

/** The bytes at a signed address of the server, beside the calls and without their time-out. */
export const fetchFile = (address: string): Promise<Blob> => untilLogout(() => fetchNow(address));

const fetchNow = (address: string) =>
  new Promise<Blob>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.onloadend = () => {
      if (request.status === 200) resolve(request.response);
      else if (request.status) reject(new ServerFailure('fault', `a file answered ${request.status}`));
      else reject(new CommunicationFailure('no connection'));
    };
    request.open('GET', withPass(address)); // which counts it as this user's
    request.responseType = 'blob';
    endInSilence(request, 20_000);
    request.send();
  });

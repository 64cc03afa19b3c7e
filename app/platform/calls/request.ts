import { accessHeaders, keepAccess } from './access';
import { endInSilence } from './silence';

/** A request to the server, in the user's session; it ends when nothing moves for so many milliseconds. */
export async function openRequest(method: string, address: string, silence: number): Promise<XMLHttpRequest> {
  const access = await accessHeaders(address);
  const request = new XMLHttpRequest();
  request.open(method, address);
  request.setRequestHeader('x-velaro', '1');
  for (const [name, value] of Object.entries(access)) request.setRequestHeader(name, value);
  request.addEventListener('load', () => keepAccess(request, access));
  endInSilence(request, silence);
  return request;
}

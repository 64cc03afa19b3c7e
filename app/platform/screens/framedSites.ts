import { urlOf } from '../url';

/** Outside sites whose players may stand in a frame of the app; the server's page policy lists the same. */
export const framedSites = ['https://www.youtube-nocookie.com', 'https://www.youtube.com'];

/** The address if its player may stand in the page; the frame stays blank without one. */
export const framedAddress = (address: string): string | undefined =>
  framedSites.includes(urlOf(address)?.origin ?? '') ? address : undefined;

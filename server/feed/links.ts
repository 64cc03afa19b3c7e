// Addresses in posts.
import { Format_AddHttptoURL } from '#app/feed/Feed_MCS/serverActions';
import { serve, signedIn } from '../core/actions';

/** An address that a browser may open; "" for one that could do something else, such as run a script. */
export function webAddress(address: string): string {
  const trimmed = address.trim();
  const scheme = /^([a-z][a-z\d+.-]*):(?!\d)/i.exec(trimmed)?.[1];
  const whole = scheme ? trimmed : `https://${trimmed.replace(/^\/\//, '')}`;
  const isWeb = !scheme || /^https?$/i.test(scheme);
  return trimmed && isWeb && URL.canParse(whole) ? whole : '';
}

/** The first address that stands in a text, as it was written. The signs right behind it belong to the sentence. */
export function linkIn(text: string): string {
  const found = /((?:https?:\/\/|www\.)[^\s<>"]*[^\s<>".,;:!?)\]'’”])(\)?)/i.exec(text);
  const [, link, bracket] = found ?? ['', '', ''];
  // except a bracket that the address itself has opened
  return link.lastIndexOf('(') > link.lastIndexOf(')') ? link + bracket : link;
}

export const isVideoId = (id: string) => /^[\w-]{11}$/.test(id);
export const playerOf = (videoId: string) => `https://www.youtube-nocookie.com/embed/${videoId}`;

/** The player's address of a YouTube video; "" for any other address. */
export function youtubePlayer(address: string): string {
  const { hostname, pathname, searchParams } = new URL(webAddress(address) || 'https://-');
  const host = hostname.replace(/^(www|m)\./, '');
  const isShort = host === 'youtu.be';
  if (!isShort && host !== 'youtube.com') return '';
  const id = isShort
    ? pathname.slice(1)
    : (searchParams.get('v') ?? /^\/(?:embed|shorts|live)\/([^/]+)/.exec(pathname)?.[1] ?? '');
  return isVideoId(id) ? playerOf(id) : '';
}

serve(Format_AddHttptoURL, signedIn, ({ URL: address }) => ({ FormattedURL: webAddress(address) }));

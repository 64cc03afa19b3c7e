// How an installed app, which keeps no cookie, and the server hand each other the session.

/** Its secret; from the server "" once the session has ended. */
export const sessionHeader = 'x-velaro-session';
/** A pass for addresses: it only reads, and for two days at most. */
export const passHeader = 'x-velaro-pass';
/** In front of an address's path, so that the relative addresses in a stream's lists keep the pass. */
export const passPath = '/pass/';
export const passInAddress = /\/pass\/([^/"]+)\//g;

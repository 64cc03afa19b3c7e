/** Outside sites whose players may stand in a frame of the app; the server's page policy lists the same. */
export const framedSites = ['https://www.youtube-nocookie.com', 'https://www.youtube.com'];

/** The start of the address of a page of the server that holds such a player; a video's number follows. */
export const playerPage = '/player/';

/** Outside sites whose players may stand in a frame of the app; the server's page policy lists the same. */
export const framedSites = ['https://www.youtube-nocookie.com', 'https://www.youtube.com'];

// What the surroundings of the server settle.
const port = Number(process.env.PORT || 8080);

export const settings = {
  port,
  dataDir: process.env.DATA_DIR || './data',
  /** Where phones reach this server: the start of every address that it hands out. */
  origin: (process.env.ORIGIN || `http://localhost:${port}`).replace(/\/$/, ''),
  /** Where the pages of an installed app stand: in its own container, on Android and on iOS. */
  phoneOrigins: (process.env.PHONE_ORIGINS || 'https://localhost capacitor://localhost').split(' '),
};

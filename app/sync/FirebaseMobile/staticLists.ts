import { staticList } from '#app/platform';

/** The numbers by which the server's push service knows the platforms. */
export const DevicePlatform = staticList({
  android: { Id: 0 },
  iOS: { Id: 1 },
  windows: { Id: 2 },
  other: { Id: 3 },
});

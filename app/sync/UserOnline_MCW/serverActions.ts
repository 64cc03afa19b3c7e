import { serverModule } from '#app/platform';

const action = serverModule('UserOnline_MCW', 10);

/** The signed-in user is online now. */
export const OnlineAPI_LogOnline_FromClient = action(
  'OnlineAPI_LogOnline_FromClient',
  'rySEbOwl1A1-ZqALbRAcNg',
  {},
  {},
);

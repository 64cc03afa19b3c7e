import { integer, serverModule, text } from '#app/platform';
import { LocalADALUserRec } from './records';

const action = serverModule('ADALPlugin', 10);

export const ServerSetup = action(
  'ServerSetup',
  'pcCqYsezTTl0tcJqwNj5-w',
  { LocalADALUser: LocalADALUserRec, ResourceURI: text, IssuerValue: text },
  { ADALUserId: integer },
);

// Tells the app where people sign in, and runs the stand-in where no directory is configured.
import { SignInSettingsRec } from '#app/platform/phone/signIn/records';
import { allowInPages } from '../core/pages';
import { addRoutes } from '../core/routes';
import { settings } from '../core/settings';
import { directory, isStandIn } from './settings';
import { described, standIn } from './standIn';

if (!isStandIn) allowInPages(new URL(directory.authority).origin, 'connect-src', 'frame-src');

// the library wants an https authority by name; it goes by the addresses in the description
const standInSettings = () => ({
  Authority: `https://${new URL(settings.origin).host}/directory`,
  Metadata: JSON.stringify(described),
});

addRoutes((app) => {
  app.get('/moduleservices/signin', () => ({
    outputs: SignInSettingsRec({
      ClientId: directory.clientId,
      Authority: directory.authority,
      Scopes: [directory.scope],
      RedirectURI: directory.returnPage,
      ResourceURI: directory.audience,
      ...(isStandIn && standInSettings()),
    }),
  }));
  if (isStandIn) app.register(standIn);
});

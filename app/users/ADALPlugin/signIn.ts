// The older road of sign-in, for phones whose plug-in is not the present one.
import { caught, logError, RoleException, UserException } from '#app/platform';
import { forgetSession, readSession } from '#app/platform/calls/session';
import { isNative } from '#app/platform/phone/platform';
import { olderSignInPlugin } from '#app/platform/phone/signIn/olderPlugin';
import { signInSettings } from '#app/platform/phone/signIn/settings';
import { authenticate, SetAdalParameters } from './authenticate';
import { ErrorRec, LocalADALUserRec, UserAccessRec } from './records';
import { ServerSetup } from './serverActions';
import { LocalADALUser } from './tables';

const ADALError = (message: string) => new UserException('ADALPlugin.ADALError', message);
const ADALCancelled = (message: string) => new UserException('ADALPlugin.ADALCancelled', message);

export interface ADALLoginInputs {
  ClientId?: string;
  Authority?: string;
  RedirectURI?: string;
  ResourceURI?: string;
  IssuerValue?: string;
}

interface ADALLoginOutputs {
  Success: boolean;
  IsCancelled: boolean;
  ErrorMessage: string;
  LocalADALUser: LocalADALUserRec;
}

export async function ADALLogin(inputs: ADALLoginInputs): Promise<ADALLoginOutputs> {
  const { ClientId = '', Authority = '', RedirectURI = '', ResourceURI = '', IssuerValue = '' } = inputs;
  try {
    SetAdalParameters(Authority, RedirectURI, ResourceURI, ClientId);
    const user = userOf(UserAccessRec.read(await new Promise(authenticate).catch(refused)));
    const { ADALUserId } = await ServerSetup({ LocalADALUser: user, ResourceURI, IssuerValue });
    await readSession();
    const stored = { ...user, ADALUserId };
    stored.Id = await LocalADALUser_Save(stored);
    return { Success: true, IsCancelled: false, ErrorMessage: '', LocalADALUser: stored };
  } catch (error) {
    return notSignedIn(caught(error));
  }
}

function notSignedIn(error: Error): ADALLoginOutputs {
  const IsCancelled = error instanceof UserException && error.exception === 'ADALPlugin.ADALCancelled';
  const failed = { Success: false, IsCancelled, LocalADALUser: LocalADALUserRec() };
  if (IsCancelled) return { ...failed, ErrorMessage: error.message };
  const isNamed = error instanceof UserException || error instanceof RoleException;
  // the directory's own texts may name the user
  logError('ADALLogin', isNamed ? error.exception : error);
  return {
    ...failed,
    ErrorMessage: isNamed ? `Kan niet inloggen:\r\n${error.message}` : 'Kan niet inloggen',
  };
}

/** Turns the plug-in's error object into the module's own exceptions. */
function refused(error: unknown): never {
  if (error instanceof Error && !('details' in error)) throw error; // the plug-in itself is missing
  const { Code, Details } = ErrorRec.read(error);
  const isCancelled = /cancel/i.test(`${Code} ${Details.ErrorCode} ${Details.ErrorDescription}`);
  throw isCancelled ? ADALCancelled('Inloggen is geannuleerd') : ADALError(Details.ErrorDescription || Code);
}

const userOf = ({ userInfo, ...access }: UserAccessRec) =>
  LocalADALUserRec({
    AccessToken: access.accessToken,
    IdToken: access.idToken,
    IsMultipleResourceRefreshTok: access.isMultipleResourceRefreshToken,
    StatusCode: access.statusCode,
    TenantId: access.tenantId,
    DisplayableId: userInfo.displayableId,
    UserId: userInfo.userId,
    FamilyName: userInfo.familyName,
    GivenName: userInfo.givenName,
    IdentityProvider: userInfo.identityProvider,
    PasswordExpiresOn: userInfo.passwordExpiresOn,
    UniqueId: userInfo.uniqueId,
  });

/** The user's row goes in any case; a failure of the plug-in passes on after that. */
export async function ADALLogout(): Promise<void> {
  try {
    const authority = `${new URL((await signInSettings()).Authority).origin}/common`;
    await olderSignInPlugin.clearTokenCache({ authority });
  } finally {
    forgetSession();
    await LocalADALUser.deleteAll();
  }
}

/** Afterwards the table holds this row alone. */
export async function LocalADALUser_Save(Source: LocalADALUserRec): Promise<number> {
  await LocalADALUser.replaceAll([Source]);
  return Source.Id || (await LocalADALUser.first())!.Id;
}

export const CheckADALPlugin = () => ({
  IsAvailable: olderSignInPlugin.isAvailable(),
  IsInsideShell: isNative(),
});

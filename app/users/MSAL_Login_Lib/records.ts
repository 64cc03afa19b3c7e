// What the sign-in plug-in and the library exchange; the wire names are the plug-in's.
import { boolean, list, type RecordOf, record, text, wire } from '#app/platform';

export const MSALAccountClaimRec = record('MSALAccountClaimRec', {
  Key: wire('key', text),
  Value: wire('value', text),
});

export const MSALAccountRec = record('MSALAccountRec', {
  Id: wire('id', text),
  Username: wire('username', text),
  Claims: wire('claims', list(MSALAccountClaimRec)),
});
export type MSALAccountRec = RecordOf<typeof MSALAccountRec>;

/** The answer of a sign-in. */
export const MSALAuthResponseRec = record('MSALAuthResponseRec', {
  Token: wire('token', text),
  Account: wire('account', MSALAccountRec),
});
export type MSALAuthResponseRec = RecordOf<typeof MSALAuthResponseRec>;

export const MSALAuthorityRec = record('MSALAuthorityRec', {
  Type: wire('type', text),
  Audience: wire('audience', text),
  AuthorityUrl: wire('authorityUrl', text),
  CloudInstance: wire('cloudInstance', text),
  Default: wire('default', boolean),
});
export const AuthorizationQueryStringParameterRec = record('AuthorizationQueryStringParameterRec', {
  Parameter: wire('param', text),
  Value: wire('value', text),
});

// the plug-in's fixed lists hold one text each
export const AuthorityTypeRec = record('AuthorityTypeRec', { Authority: text });
export const AuthorityAudienceRec = record('AuthorityAudienceRec', { Audience: text });
export const AuthorityCloudInstanceRec = record('AuthorityCloudInstanceRec', { CloudInstance: text });
export const UserAgentRec = record('UserAgentRec', { Id: text });
export const AccountModeRec = record('AccountModeRec', { AccountMode: text });
export const WebViewTypeRec = record('WebViewTypeRec', { Id: text });
export const LoginPromptRec = record('LoginPromptRec', { Id: text });

/** A user's profile as the directory's graph answers it. */
export const UserInfo_GetResponseRec = record('UserInfo_GetResponseRec', {
  odata_context: wire('@odata.context', text),
  BusinessPhones: wire('businessPhones', list(text)),
  DisplayName: wire('displayName', text),
  GivenName: wire('givenName', text),
  JobTitle: wire('jobTitle', text),
  Surname: wire('surname', text),
  UserPrincipalName: wire('userPrincipalName', text),
  Id: wire('id', text),
});

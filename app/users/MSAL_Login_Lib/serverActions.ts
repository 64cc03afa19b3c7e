import { boolean, serverModule, text } from '#app/platform';
import { MSALAuthResponseRec } from './records';

const action = serverModule('MSAL_Login_Lib', 10);

const login = [
  'Login_Server',
  '-dmj0s7K6b4d83Cq4XhC5g',
  { MSAL_Response: MSALAuthResponseRec },
  { Succes: boolean, ErrorMessage: text },
] as const;
export const Login_Server = action(...login);
/** The same action where the session check reaches it. */
export const Login_Server_SessionCheck = action(...login, { at: 'Webblocks/WB_CheckAzureADMSALSession' });

export const User_Logout = action('User_Logout', 'pRJO1c3_eGVylmtjfH50RA', {}, {});

import { integer, outcome, serverModule, text } from '#app/platform';

const action = serverModule('AzureMediaServices_IS', 10);

/** How the media service and its storage are addressed. */
export const GetSitePropertyValues = action(
  'GetSitePropertyValues',
  'iVeD2rA4tR+gllBqH6AACw',
  {},
  {
    Ms_AccountName: text,
    Ms_ApiVersion: text,
    Ms_ResourceGroupName: text,
    Ms_StorageAccountName: text,
    Ms_StreamingEndPointHostName: text,
    Ms_SubscriptionId: text,
  },
);

/** A token for the media service; `ExpiresIn` counts seconds. */
export const GetMSAccessToken = action(
  'GetMSAccessToken',
  '4c21D+5fbY63gaQirsrKfQ',
  {},
  { AccessToken: text, ExpiresIn: integer, ...outcome },
);

/** Starts the encoding of an uploaded video and does not wait for its end. */
export const LaunchProcess = action(
  'LaunchProcess',
  'lNGC_eTXKtxonl8T_wMuQA',
  { Jobname: text, InputAssetName: text, OutputAssetName: text, TransformName: text },
  {},
);

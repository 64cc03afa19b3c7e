// Calls of the media service, with the user's token for it.
import { watch } from 'vue';
import { BinaryDataToText, TextToBinaryData } from '#app/media/BinaryData_ClientSide_CW/conversions';
import { Base64ToBinaryData, BinaryDataToBase64 } from '#app/media/BinaryDataClientActions/files';
import {
  currentUserId,
  type Fields,
  nullDateTime,
  type RecordType,
  ServerFailure,
  type Values,
} from '#app/platform';
import { serviceAddress } from './hosts';
import { HTTPHeaderRec, HTTPRequestRec, URLQueryParameterRec } from './records';
import { AzureMediaServicesRequest } from './requests';
import { GetMSAccessToken, GetSitePropertyValues } from './serverActions';
import { variables } from './variables';

export async function InitializeClientVariables() {
  const site = await GetSitePropertyValues({});
  variables.AccountName = site.Ms_AccountName;
  variables.ApiVersion = site.Ms_ApiVersion;
  variables.ResourceGroupName = site.Ms_ResourceGroupName;
  variables.StorageAccountName = site.Ms_StorageAccountName;
  variables.StreamingEndPointHostName = site.Ms_StreamingEndPointHostName;
  variables.SubscriptionId = site.Ms_SubscriptionId;
}

const encoded = (token: string) => BinaryDataToBase64(TextToBinaryData(token));
const decoded = (token: string) => BinaryDataToText(Base64ToBinaryData(token));

let isInitialized = false;
let held: { EncodedToken: string; until: number } | undefined;
let asking: Promise<string> | undefined;
// it belongs to whoever is signed in
watch(currentUserId, () => (held = asking = undefined), { flush: 'sync' });

/** The token for the media service; kept in memory until a minute before its end. */
export async function APIToken_Get(): Promise<string> {
  if (held && held.until > Date.now()) return decoded(held.EncodedToken);
  // the players of a screen all ask at once
  asking ??= askToken().finally(() => {
    asking = undefined;
  });
  return asking;
}

async function askToken(): Promise<string> {
  if (!isInitialized) await InitializeClientVariables();
  isInitialized = true;
  const user = currentUserId();
  const { AccessToken, ExpiresIn, Result, ErrorMessage } = await GetMSAccessToken({});
  if (!Result) throw new ServerFailure('forbidden', ErrorMessage);
  if (user === currentUserId())
    held = { EncodedToken: encoded(AccessToken), until: Date.now() + (ExpiresIn - 60) * 1000 };
  return AccessToken;
}

/** The service takes an empty value for a wish: what nobody has set stays out. */
const onlyGiven = (_name: string, value: unknown) =>
  value === '' || value === nullDateTime ? undefined : value;

/** Calls the service about something in the account, such as "assets/x". */
export async function callMediaService<F extends Fields>(
  HTTPMethod: 'PUT' | 'POST',
  path: string,
  type?: RecordType<F>,
  body?: Values<F>,
): Promise<string> {
  const token = await APIToken_Get();
  const { SubscriptionId, ResourceGroupName, AccountName, ApiVersion } = variables;
  const account = `/subscriptions/${SubscriptionId}/resourceGroups/${ResourceGroupName}/providers/Microsoft.Media/mediaServices/${AccountName}`;
  return AzureMediaServicesRequest(
    HTTPRequestRec({
      BaseURL: serviceAddress(),
      URLPath: `${account}/${path}`,
      URLQueryParameters: [URLQueryParameterRec({ Name: 'api-version', Value: ApiVersion })],
      HTTPMethod,
      Headers: [
        HTTPHeaderRec({ Name: 'Authorization', Value: `Bearer ${token}` }),
        HTTPHeaderRec({ Name: 'Content-Type', Value: 'application/json' }),
      ],
      RequestText: type && body ? JSON.stringify(type.write(body), onlyGiven) : '{}',
    }),
  );
}

import { text } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

/** How the media service and its storage are addressed, as the server said last. */
export const variables = clientVariables('AzureMediaServices_IS', {
  AccountName: text,
  ApiVersion: text,
  ResourceGroupName: text,
  StorageAccountName: text,
  StreamingEndPointHostName: text,
  SubscriptionId: text,
});

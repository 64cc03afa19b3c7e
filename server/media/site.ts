// Where phones find the media service and its storage: at this server, under the services' own paths.
import { GetSitePropertyValues } from '#app/media/AzureMediaServices_IS/serverActions';
import { serve, signedIn } from '../core/actions';

export const site = {
  Ms_AccountName: 'velaro',
  Ms_ApiVersion: '2023-01-01',
  Ms_ResourceGroupName: 'vora',
  Ms_StorageAccountName: 'velaromedia',
  Ms_StreamingEndPointHostName: 'streams',
  Ms_SubscriptionId: 'local',
};

export const accountPath = [
  '/media/subscriptions',
  site.Ms_SubscriptionId,
  'resourceGroups',
  site.Ms_ResourceGroupName,
  'providers/Microsoft.Media/mediaServices',
  site.Ms_AccountName,
].join('/');
export const storagePath = `/media/${site.Ms_StorageAccountName}.net`;
export const streamsPath = `/media/${site.Ms_StreamingEndPointHostName}`;

serve(GetSitePropertyValues, signedIn, () => site);

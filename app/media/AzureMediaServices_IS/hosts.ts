// Where the media service, its storage and its streams are. Our own server answers for all three; a build can name
// other addresses, in this order and with a blank between them. The settings fill in the stars.
import { serverOrigin } from '#app/platform/calls/serverOrigin';
import { variables } from './variables';

const hosts = (import.meta.env?.VITE_MEDIA_HOSTS || '/media /media/*.net /media/*').split(' ');
const host = (place: number, name = '') => {
  const address = hosts[place].replace('*', name);
  return address.startsWith('/') ? serverOrigin() + address : address;
};

export const serviceAddress = () => host(0);
export const storageAddress = () => host(1, variables.StorageAccountName);
export const streamsAddress = () => host(2, variables.StreamingEndPointHostName);

// What the shared library asks of the server: push types, unread counts, stored files and outside addresses.
import {
  AzureBlobStorage_GetFile,
  AzureBlobStorage_GetSASURI,
  GetRequest_Submit,
  Notification_GetCountersByModuleTypeId,
  SyncPushNotificationTypess,
} from '#app/libraries/DOvuri_Lib/serverActions';
import { PushNotificationType } from '#app/libraries/DOvuri_Lib/staticLists';
import { Refusal, serve, signedIn } from '../core/actions';
import { readFile, signedAddress } from '../core/files';
import { unreadCountsOf } from '../core/notifications';

// Only types of the asked entity go back, cut down to Id and Label; an entity without types gets
// an empty list.
serve(SyncPushNotificationTypess, signedIn, ({ ApplicationalEntityId }) => ({
  LocalPushNotificationTypess: PushNotificationType.rows
    .filter((type) => type.ApplicationalEntityId === ApplicationalEntityId)
    .map(({ Id, Label }) => ({ Id, Label })),
}));

// The user and the store come from the session, not from the inputs, so a phone cannot ask for
// somebody else's counts.
serve(Notification_GetCountersByModuleTypeId, signedIn, async ({ ModuleTypeId }, { userId, storeId }) => ({
  LocalNotificationCounter: await unreadCountsOf(userId, ModuleTypeId, storeId),
}));

serve(AzureBlobStorage_GetFile, signedIn, async ({ FileURL }, caller) => ({
  Binary: (await readFile(FileURL, caller)).Content,
}));

serve(AzureBlobStorage_GetSASURI, signedIn, async ({ URI }, caller) => {
  try {
    return { SASURI: await signedAddress(URI, caller) };
  } catch (error) {
    // A refusal becomes an ordinary answer without an address, while any other error still counts
    // as a failure of the action.
    if (error instanceof Refusal) return { SASURI: '' };
    throw error;
  }
});

/** The only hosts that the server fetches from for others: "voorraad.vora.nl, weer.vora.nl". */
const allowedHosts = () => (process.env.REQUEST_HOSTS ?? '').split(',').map((host) => host.trim());

serve(GetRequest_Submit, signedIn, async ({ URL: address, Arguments, Timeout, KeepAlive }) => {
  // `new URL` throws on text that is no address, so `canParse` goes first; what cannot be parsed
  // then meets the same refusal as a host that is not listed.
  const target = URL.canParse(address) ? new URL(address) : undefined;
  if (target?.protocol !== 'https:' || !allowedHosts().includes(target.host))
    throw new Refusal('Dit adres mag de server niet opvragen.');
  // The address may have a query already: "?a=1" with the arguments "b=2" becomes "a=1&b=2".
  // Dropping empty parts prevents a loose "&" at the start.
  if (Arguments) target.search = [target.search.slice(1), Arguments].filter(Boolean).join('&');
  // In seconds: 5 stays 5, 0 or less becomes 10, and 45 is cut to 30.
  const seconds = Math.min(Timeout > 0 ? Timeout : 10, 30);
  const reply = await fetch(target, {
    redirect: 'error', // it could lead to a host that is not on the list
    keepalive: KeepAlive,
    signal: AbortSignal.timeout(seconds * 1000),
  }).catch(() => undefined);
  // A failed connection, a redirect and a timeout all arrive here as undefined, and get the same
  // refusal as an error status.
  if (!reply?.ok) throw new Refusal('Dit adres geeft geen antwoord.');
  const BinaryContent = new Uint8Array(await reply.arrayBuffer());
  return {
    BinaryContent,
    TextContent: new TextDecoder().decode(BinaryContent),
    BinaryContentType: reply.headers.get('content-type') ?? '',
  };
});

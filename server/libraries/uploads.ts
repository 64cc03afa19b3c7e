// Background uploads: a phone announces a file, sends it, and a push tells it what became of the file. Which
// feature takes it, the phone says with the feature's entry point.
import { randomUUID } from 'node:crypto';
import { TempBlobRec } from '#app/libraries/DOvuri_Pat/records';
import { Espace_GetNameWrapper, TempBlob_GenerateGUID } from '#app/libraries/DOvuri_Pat/serverActions';
import { TempBlobStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { now } from '#app/platform';
import { type Caller, Refusal, serve, signedIn } from '../core/actions';
import { queryOver, table } from '../core/database';
import { type Accepted, deleteFile, type StoredFile } from '../core/files';
import { sendPush } from '../core/pushes';
import { inTurn } from '../core/turns';
import { everyHour, hoursAgo } from '../core/upkeep';
import { serveUpload, type Upload } from '../core/uploads';
import { acceptedBy } from './generalSettings';

const TempBlob = table('TempBlob', TempBlobRec, { numbered: true, indexes: [['GUID'], ['CreatedOn']] });

export interface Sent {
  caller: Caller;
  /** What the phone says with the file, such as its "FileName" or a pair of the sender's own; "" without. */
  value(name: string): string;
  /** A push to the sender's phones, unless the sender wants none. */
  tell(push: Parameters<typeof sendPush>[1], extraData?: Parameters<typeof sendPush>[2]): void;
}
interface Taker {
  /** Pictures and documents as the general settings allow them, unless given. */
  accepts?(): Promise<Accepted[]>;
  /** Keeps the file (`keepFile`) and does what it was sent for. Failing here refuses the file. */
  take(sent: Sent & { file: StoredFile }): Promise<void>;
  /** The file did not come, or was refused. */
  failed?(sent: Sent): void | Promise<void>;
}
const takers = new Map<string, Taker>();

/** Registers who takes the files that phones send with this entry point as their `CSURL`. */
export function takeUploads(entryPoint: string, taker: Taker) {
  if (takers.has(entryPoint)) throw new Error(`${entryPoint} is taken already`);
  takers.set(entryPoint, taker);
}

/** Pictures and documents, each with the types and the size of the general settings. */
export const acceptedFiles = (): Promise<Accepted[]> =>
  Promise.all([
    acceptedBy('KOVAIMGMIMEWHITELIST', 'KOVAIMAGEMAXSIZE'),
    acceptedBy('KOVADOCMIMEWHITELIST', 'KOVAFILEMAXSIZE'),
  ]);

const moduleName = 'DOvuri_Pat';
serve(Espace_GetNameWrapper, signedIn, () => ({ eSpaceName: moduleName }));

serve(TempBlob_GenerateGUID, signedIn, async ({ FileName }, { userId }) => {
  const GUID = randomUUID();
  const TempBlobStatusId = TempBlobStatus.reserved;
  await TempBlob.create(
    TempBlobRec({ GUID, FileName, TempBlobStatusId, CreatedBy: userId, CreatedOn: now() }),
  );
  return { GUID };
});
everyHour(() =>
  queryOver({ TempBlob }).deleteFrom('TempBlob').where('CreatedOn', '<', hoursAgo(24)).execute(),
);

serveUpload(`/${moduleName}/rest/DideDovor/Chomp`, signedIn, async (upload) => {
  const { caller, header } = upload;
  const announced = await TempBlob.first((q) =>
    q.where('GUID', '=', header('GUID')).where('CreatedBy', '=', caller.userId),
  );
  if (!announced) throw new Refusal('Dit bestand is niet aangekondigd. Kies het opnieuw.');
  const taker = takers.get(header('CSURL'));
  if (!taker) throw new Refusal('Hier kun je geen bestanden naartoe sturen.');
  if (announced.TempBlobStatusId !== TempBlobStatus.processed) await hand(upload, announced, taker);
  return {};
});

/**
 * A phone tries again while its earlier try hangs on a line that has gone, or is still to arrive. So each comes in by
 * itself, and the first that is whole counts.
 */
async function hand({ caller, header, receive }: Upload, { Id, FileName }: TempBlobRec, taker: Taker) {
  const SkipPushNotification = header('SkipPushNotification') === 'true';
  const sent: Sent = {
    caller,
    value: header,
    tell: (push, extraData) => SkipPushNotification || sendPush([caller.userId], push, extraData),
  };
  const mark = (status: number, more: Partial<TempBlobRec> = {}) =>
    TempBlob.update(
      { ...more, TempBlobStatusId: status, UpdatedBy: caller.userId, UpdatedOn: now() },
      { Id },
    );
  const Name = header('FileName') || FileName;
  const receiving = (taker.accepts ?? acceptedFiles)().then((accepted) =>
    receive({ Name, Kind: 'upload', UserId: caller.userId, IsParked: true }, accepted),
  );
  await receiving.catch(() => {});
  await inTurn(`upload ${Id}`, async () => {
    const isTaken = await TempBlob.count((q) =>
      q.where('Id', '=', Id).where('TempBlobStatusId', '=', TempBlobStatus.processed),
    );
    if (isTaken) return receiving.then((copy) => deleteFile(copy.Id)).catch(() => {});
    let file: StoredFile | undefined;
    try {
      file = await receiving;
      const { Id: FileURI, MimeType: MIMEType } = file;
      await mark(TempBlobStatus.received, { FileURI, MIMEType, SkipPushNotification });
      await taker.take({ ...sent, file });
    } catch (error) {
      if (file) await deleteFile(file.Id);
      await mark(TempBlobStatus.failed);
      await taker.failed?.(sent);
      throw error;
    }
    await mark(TempBlobStatus.processed); // whatever happens here, the file is its taker's now
  });
}

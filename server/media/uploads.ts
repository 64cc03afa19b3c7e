// The storage as phones call it: a signed address takes one video, and a job then makes a stream of it.

import { LaunchProcess } from '#app/media/AzureMediaServices_IS/serverActions';
import { anyone, Refusal, serve, signedIn } from '../core/actions';
import { isSignedAs, sign } from '../core/dataFolder';
import { deleteFile, fileAt, pathOf } from '../core/files';
import { mayStillEnter } from '../core/sessions';
import { settings } from '../core/settings';
import { inTurn } from '../core/turns';
import { everyHour, hoursAgo } from '../core/upkeep';
import { serveUpload, type Upload } from '../core/uploads';
import { acceptedBy } from '../libraries/generalSettings';
import { addVideo, encodeLater, needsConversion } from './encoding';
import { storagePath } from './site';
import { UploadAsset, Video } from './tables';
import { deleteVideo } from './videos';

const signedText = (container: string, until: string) => `container ${container} ${until}`;

/** Allows writing into this container, for so many seconds. */
export function containerAddress(container: string, seconds: number): string {
  const until = new Date(Date.now() + seconds * 1000).toISOString();
  const [signature, end] = [sign(signedText(container, until)), until].map(encodeURIComponent);
  const query = `sv=2021-08-06&sr=c&sig=${signature}&se=${end}&sp=w`;
  return `${settings.origin}${storagePath}/${container}?${query}`;
}

/** One after the other for each address, so that only the first of several at once gets in. */
function receiveVideo(upload: Upload) {
  const { container, '*': FileName } = upload.request.params as Record<string, string>;
  return inTurn(`container ${container}`, () => receiveInto(container, FileName, upload));
}

async function receiveInto(container: string, FileName: string, { request, reply, receive }: Upload) {
  const { sig = '', se = '' } = request.query as Record<string, string | undefined>;
  const asset = await UploadAsset.first((q) => q.where('Container', '=', container));
  if (!asset || !isSignedAs(signedText(container, se), sig) || !(await mayStillEnter(asset.UserId)))
    throw new Refusal('Dit adres geeft geen toegang.');
  if (Date.parse(se) < Date.now()) throw new Refusal('Dit adres is verlopen. Kies de video opnieuw.');
  if (asset.FileId) throw new Refusal('Op dit adres staat al een video.');
  const { Name, UserId } = asset;
  try {
    const accepted = await acceptedBy('KOVAVIDMIMEWHITELIST', 'KOVAVIDEOMAXSIZE');
    // parked: after a day its stream is made and the file goes
    const file = await receive({ Name: FileName, Kind: 'video', UserId, IsParked: true }, [accepted]);
    await UploadAsset.update({ FileId: file.Id }, { Name });
  } catch (error) {
    await UploadAsset.delete({ Name });
    throw error;
  }
  reply.code(201);
  return {};
}
serveUpload(`${storagePath}/:container/*`, anyone, receiveVideo, { method: 'PUT', fromAnyPage: true });

serve(LaunchProcess, signedIn, ({ InputAssetName, OutputAssetName, TransformName }, { userId }) =>
  // looking at a video takes much memory, and the same call may come twice at once
  inTurn(`videos of ${userId}`, async () => {
    const asset = await UploadAsset.first((q) =>
      q.where('Name', '=', InputAssetName).where('UserId', '=', userId),
    );
    const file = asset && (await fileAt(asset.FileId));
    if (!file) throw new Refusal('Deze video is niet aangekomen. Kies hem opnieuw.');
    if (TransformName !== 'VelaroHls') throw new Refusal('Deze omzetting is er niet.');
    // the same call once more
    if (await Video.count((q) => q.where('FileId', '=', file.Id))) return {};
    const isToConvert = await needsConversion(pathOf(file)).catch(async (error) => {
      await UploadAsset.delete({ Name: InputAssetName });
      await deleteFile(file.Id);
      throw error;
    });
    await addVideo(OutputAssetName, file, isToConvert);
    encodeLater(OutputAssetName);
    return {};
  }),
);

everyHour(async () => {
  const dayAgo = hoursAgo(24);
  for (const { Name } of await UploadAsset.rows((q) => q.where('CreatedOn', '<', dayAgo)))
    await UploadAsset.delete({ Name });
  const unused = await Video.rows((q) => q.where('IsUsed', '=', false).where('CreatedOn', '<', dayAgo));
  for (const { Name } of unused) await deleteVideo(Name);
});

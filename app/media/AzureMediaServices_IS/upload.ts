// Brings a video to the media service: a new asset, its bytes, and the job that encodes them.
import { BinaryDataToBase64 } from '#app/media/BinaryDataClientActions/files';
import { CommunicationFailure, caught, ServerFailure, serverNow } from '#app/platform';
import { serverOrigin } from '#app/platform/calls/serverOrigin';
import { GenerateGuid } from './guid';
import { storageAddress } from './hosts';
import {
  Asset_CreateAssetRec,
  GetListContainerSasRequestRec,
  GetListContainerSasResponseRec,
  HTTPHeaderRec,
  HTTPRequestRec,
  Property_CreateAssetRec,
  SasTokenParametersRec,
  URLQueryParameterRec,
} from './records';
import { BlobStorageRequest, CreateBlob, type OnProgress, RequestFailure } from './requests';
import { LaunchProcess } from './serverActions';
import { callMediaService } from './service';

interface File {
  FileName: string;
  /** A file that the user picked is read while it is sent, never whole. */
  FileBinary: Blob | Uint8Array;
  ContentType: string;
  onProgress?: OnProgress;
}
interface Video extends File {
  /** How the media service encodes it. */
  TransformName: string;
  VideoDescription: string;
}

/** The assets of videos that the storage has: when what comes after them gets lost, they are not sent again. */
const arrived = new WeakMap<File['FileBinary'], string>();

/**
 * The asset that can be played afterwards bears the name of the job, without its "job-". `Failure` tells callers
 * whose text `ErrorMessage` is.
 */
export async function UploadVideoBinaryToAzure({ TransformName, VideoDescription, ...file }: Video) {
  const OutputAssetName = arrived.get(file.FileBinary) ?? GenerateGuid();
  const [InputAssetName, Jobname] = [`in-${OutputAssetName}`, `job-${OutputAssetName}`];
  try {
    if (!arrived.has(file.FileBinary)) {
      const Properties = Property_CreateAssetRec({ Description: VideoDescription });
      const asset = Asset_CreateAssetRec({ Properties });
      await callMediaService('PUT', `assets/${InputAssetName}`, Asset_CreateAssetRec, asset);
      const { FirstSasUrlParameters: SastokenParameters } = await GetAssetSasUrls({
        AssetName: InputAssetName,
        Permissions: 'ReadWrite',
      });
      await UploadBinaryToAssetContainer({ SastokenParameters, ...file });
      arrived.set(file.FileBinary, OutputAssetName);
    }
    await LaunchProcess({ Jobname, InputAssetName, OutputAssetName, TransformName });
    return { Jobname, Result: true, ErrorMessage: '' };
  } catch (error) {
    if (!(error instanceof CommunicationFailure)) arrived.delete(file.FileBinary); // it is not there any more
    const isRefused = error instanceof RequestFailure && error.reason;
    const Failure = isRefused ? new ServerFailure('forbidden', error.reason) : caught(error);
    return { Jobname: '', Result: false, ErrorMessage: Failure.message, Failure };
  }
}

/** The signed addresses of an asset's container, and the parts of the first. */
export async function GetAssetSasUrls(wish: { AssetName: string; Permissions: string }) {
  const ExpiryTime = new Date(Date.parse(serverNow()) + 3_600_000).toISOString();
  const request = GetListContainerSasRequestRec({ Permissions: wish.Permissions, ExpiryTime });
  const path = `assets/${encodeURIComponent(wish.AssetName)}/listContainerSas`;
  const answer = await callMediaService('POST', path, GetListContainerSasRequestRec, request);
  const SasUrls = GetListContainerSasResponseRec.read(JSON.parse(answer)).AssetContainerSasUrls;
  // the container stands behind the first ".net/", and our own host may end so too
  const first = (SasUrls[0] ?? '').replace(serverOrigin(), '');
  return { SasUrls, FirstSasUrlParameters: JSSearchParts(first) };
}

/** Takes a container's signed address apart, without decoding anything. */
export function JSSearchParts(address: string): SasTokenParametersRec {
  const part = (pattern: RegExp) => {
    const found = pattern.exec(address);
    if (!found) throw new Error('The address of the container is not complete');
    return found[1];
  };
  return SasTokenParametersRec({
    sv: part(/sv=(.*)&sr/),
    sr: part(/sr=(.*)&sig/),
    sig: part(/sig=(.*)&se/),
    se: part(/se=(.*)&sp/),
    sp: part(/sp=(.*)/),
    AssetContainerName: part(/.net\/(.*)\?sv/),
  });
}

interface ContainerUpload extends File {
  SastokenParameters: SasTokenParametersRec;
}
export async function UploadBinaryToAssetContainer({ SastokenParameters, ...file }: ContainerUpload) {
  const { AssetContainerName, ...signature } = SastokenParameters;
  const request = HTTPRequestRec({
    BaseURL: storageAddress(),
    URLPath: `/${AssetContainerName}/${encodeURIComponent(file.FileName)}`,
    URLQueryParameters: Object.entries(signature).map(([Name, Value]) =>
      URLQueryParameterRec({ Name, Value }),
    ),
    HTTPMethod: 'PUT',
    Headers: [
      HTTPHeaderRec({ Name: 'x-ms-blob-type', Value: 'BlockBlob' }),
      HTTPHeaderRec({ Name: 'Content-Type', Value: file.ContentType }),
    ],
  });
  await BlobStorageRequest({ Request: request, Blob: await blobOf(file), onProgress: file.onProgress });
}

async function blobOf({ FileBinary, ContentType }: File): Promise<Blob> {
  if (FileBinary instanceof Blob) return FileBinary;
  const made = await CreateBlob(`data:${ContentType};base64,${BinaryDataToBase64(FileBinary)}`);
  if (!made.blob) throw new Error(made.ErrorMessage);
  return made.blob;
}

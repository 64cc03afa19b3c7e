import { streamsAddress } from './hosts';
import { Asset3Rec, Property4Rec, PutJobRequest2Rec, type TextTextRecord } from './records';
import { RequestFailure } from './requests';
import { callMediaService } from './service';

const answered = (status: number) => (error: unknown) => {
  if (!(error instanceof RequestFailure) || error.status !== status) throw error;
};

/** The streams of an encoded video, one for each protocol. Without a connection it fails. */
export async function GetStreamingUrlForAsset(AssetName: string) {
  const outputs = {
    StreamingUrls: [] as TextTextRecord[],
    /** A picture of the video; "" without one. */
    StillUrl: '',
    Result: true,
    ErrorMessage: '',
    Is404NotFound: false,
    /** Why this video will not play, in words for the user. */
    Reason: '',
  };
  try {
    const found = (await listPaths(AssetName).catch(answered(404))) ?? (await publish(AssetName));
    const still = found.DownloadPaths.find((path) => path.endsWith('.jpg'));
    outputs.StillUrl = still ? streamsAddress() + still : '';
    for (const { StreamingProtocol, Paths } of found.StreamingPaths)
      if (Paths.length)
        outputs.StreamingUrls.push({ Protocol: StreamingProtocol, Url: streamsAddress() + Paths[0] });
    return outputs;
  } catch (error) {
    // being offline is no answer about this video
    if (!(error instanceof RequestFailure)) throw error;
    const { message: ErrorMessage, status, reason: Reason } = error;
    return { ...outputs, Result: false, ErrorMessage, Reason, Is404NotFound: status === 404 };
  }
}

const locator = (assetName: string) => `streamingLocators/${encodeURIComponent(assetName)}`;

const listPaths = async (assetName: string) =>
  Asset3Rec.read(JSON.parse(await callMediaService('POST', `${locator(assetName)}/listPaths`)));

/** The first to look at a video makes its locator, which bears the asset's name. */
async function publish(AssetName: string) {
  const StreamingPolicyName = 'Predefined_ClearStreamingOnly';
  const body = PutJobRequest2Rec({ Properties: Property4Rec({ AssetName, StreamingPolicyName }) });
  // somebody else may be making it at this moment
  await callMediaService('PUT', locator(AssetName), PutJobRequest2Rec, body).catch(answered(409));
  return listPaths(AssetName);
}

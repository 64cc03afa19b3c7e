import { streamsAddress } from './hosts';
import { Asset3Rec, Property4Rec, PutJobRequest2Rec, TextTextRecord } from './records';
import { RequestFailure } from './requests';
import { callMediaService } from './service';

const answered = (status: number) => (error: unknown) => {
  if (!(error instanceof RequestFailure) || error.status !== status) throw error;
};

/** The streams of an encoded video, one for each protocol. Without a connection it fails. */
export async function GetStreamingUrlForAsset(AssetName: string) {
  const found = {
    StreamingUrls: [] as TextTextRecord[],
    Result: true,
    ErrorMessage: '',
    Is404NotFound: false,
  };
  try {
    const paths = (await listPaths(AssetName).catch(answered(404))) ?? (await publish(AssetName));
    found.StreamingUrls = paths.map(({ StreamingProtocol, Paths }) =>
      TextTextRecord({ Protocol: StreamingProtocol, Url: streamsAddress() + Paths[0] }),
    );
    return found;
  } catch (error) {
    // being offline is no answer about this video
    if (!(error instanceof RequestFailure) || !error.status) throw error;
    return { ...found, Result: false, ErrorMessage: error.message, Is404NotFound: error.status === 404 };
  }
}

const locator = (assetName: string) => `streamingLocators/${encodeURIComponent(assetName)}`;

async function listPaths(assetName: string) {
  const answer = await callMediaService('POST', `${locator(assetName)}/listPaths`);
  return Asset3Rec.read(JSON.parse(answer)).StreamingPaths.filter(({ Paths }) => Paths.length);
}

/** The first to look at a video makes its locator, which bears the asset's name. */
async function publish(AssetName: string) {
  const StreamingPolicyName = 'Predefined_ClearStreamingOnly';
  const body = PutJobRequest2Rec({ Properties: Property4Rec({ AssetName, StreamingPolicyName }) });
  // somebody else may be making it at this moment
  await callMediaService('PUT', locator(AssetName), PutJobRequest2Rec, body).catch(answered(409));
  return listPaths(AssetName);
}

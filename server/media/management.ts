// The media service as phones call it: assets with their containers, and where an encoded video streams.

import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { FastifyRequest } from 'fastify';
import {
  Asset_CreateAssetRec,
  Asset3Rec,
  GetListContainerSasResponseRec,
  PutJobRequest2Rec,
  StreamingPathItemRec,
} from '#app/media/AzureMediaServices_IS/records';
import { GetMSAccessToken } from '#app/media/AzureMediaServices_IS/serverActions';
import { now, ServerFailure } from '#app/platform';
import { Refusal, serve, signedIn } from '../core/actions';
import { isSignedAs, sign } from '../core/dataFolder';
import { addRoutes } from '../core/routes';
import { mayStillEnter } from '../core/sessions';
import { accountPath } from './site';
import { UploadAsset, Video, VideoState } from './tables';
import { containerAddress } from './uploads';
import { folderOf, isShownTo, stillName } from './videos';

const hour = 3600;
/**
 * GetMSAccessToken signs this text and userOf builds it again to check, so both must agree to the
 * letter. The opening words keep a signature made for a container address from passing as a token.
 */
const tokenText = (userId: string, until: string) => `media service ${userId} ${until}`;

serve(GetMSAccessToken, signedIn, (_none, { userId }) => {
  const until = Math.floor(Date.now() / 1000) + hour;
  // The end is signed along with the user, so changing either one breaks the signature. Neither of
  // these whole numbers holds a dot, which lets userOf split the token again.
  const signature = sign(tokenText(String(userId), String(until)));
  return { AccessToken: [userId, until, signature].join('.'), ExpiresIn: hour };
});

/** Whose token the request carries. */
async function userOf({ headers }: FastifyRequest): Promise<number> {
  // Without the header the whole chain gives [], so userId and until are undefined and signature
  // is "". Number(undefined) is NaN, and NaN >= Date.now() is false, so such a request is refused
  // like an expired one.
  const [userId, until, signature = ''] = headers.authorization?.replace(/^Bearer /, '').split('.') ?? [];
  const isValid = isSignedAs(tokenText(userId, until), signature) && Number(until) * 1000 >= Date.now();
  // Asked again on each request: somebody who may no longer enter loses access at once, even if
  // the token has 50 minutes left.
  if (!isValid || !(await mayStillEnter(Number(userId))))
    throw new ServerFailure('not-signed-in', 'Deze toegang is verlopen.');
  return Number(userId);
}

const notFound = () => new ServerFailure('unknown-action', 'Deze video is er niet.');

/** The asset of a locator, once it can be played. */
async function playable(userId: number, name: string): Promise<Video> {
  const video = await Video.first((q) => q.where('Name', '=', name));
  if (!video) throw notFound();
  // Rights come before the state, so that somebody without them does not learn whether the video
  // is broken or still waiting.
  if (!(await isShownTo(userId, video))) throw new Refusal('Deze video is niet met je gedeeld.');
  // "not found" would tell the phone that it is still being encoded
  if (video.StateId === VideoState.broken) throw new Refusal('Deze video is niet af te spelen.');
  // A waiting video answers just as a missing one does, and the phone can ask again later.
  if (video.StateId === VideoState.waiting) throw notFound();
  return video;
}

addRoutes((app) => {
  // the token shows that the sender may
  const options = { config: { fromAnyPage: true } };
  type Named = { Params: { name: string } };

  app.put<Named>(`${accountPath}/assets/:name`, options, async (request, reply) => {
    const UserId = await userOf(request);
    const { name: Name } = request.params;
    const { Properties } = Asset_CreateAssetRec.read(request.body);
    // Counted over all users, because Name alone is the key of the table.
    const isTaken = await UploadAsset.count((q) => q.where('Name', '=', Name));
    if (isTaken) throw new Refusal('Deze naam is al gebruikt.');
    const { Description } = Properties;
    const Container = `asset-${crypto.randomUUID()}`;
    await UploadAsset.create({
      ...UploadAsset.rec(),
      ...{ Name, UserId, Description, Container, CreatedOn: now() },
    });
    return reply
      .code(201)
      .send({ name: Name, properties: { container: Container, description: Description } });
  });

  app.post<Named>(`${accountPath}/assets/:name/listContainerSas`, options, async (request) => {
    const userId = await userOf(request);
    // Another user's asset gives the same answer as a name that does not exist.
    const asset = await UploadAsset.first((q) =>
      q.where('Name', '=', request.params.name).where('UserId', '=', userId),
    );
    if (!asset) throw notFound();
    const AssetContainerSasUrls = [containerAddress(asset.Container, hour)];
    return GetListContainerSasResponseRec.write({ AssetContainerSasUrls });
  });

  // a video has its locator from the moment that it can be played
  app.put<Named>(`${accountPath}/streamingLocators/:name`, options, async (request, reply) => {
    const { AssetName } = PutJobRequest2Rec.read(request.body).Properties;
    const { name } = request.params;
    // listPaths gets no more than the locator's name and looks for a video under it, so the two
    // names have to be equal.
    if (name !== AssetName) throw new ServerFailure('malformed', 'Een locator heet hier naar zijn video.');
    // Called for its refusals alone: no locator is stored, which is why listPaths checks
    // everything again.
    await playable(await userOf(request), name);
    return reply.code(201).send({ name, properties: { assetName: name } });
  });

  app.post<Named>(`${accountPath}/streamingLocators/:name/listPaths`, options, async (request) => {
    const video = await playable(await userOf(request), request.params.name);
    const StreamingPaths = [
      StreamingPathItemRec({
        StreamingProtocol: 'Hls',
        EncryptionScheme: 'NoEncryption',
        Paths: [`/${video.Folder}/master.m3u8`],
      }),
    ];
    const hasStill = existsSync(join(folderOf(video), stillName));
    // Without a still the phone gets an empty list, not the path of a missing file.
    const DownloadPaths = hasStill ? [`/${video.Folder}/${stillName}`] : [];
    return Asset3Rec.write({ StreamingPaths, DownloadPaths });
  });
});

// Photos of colleagues at an address of their own, for lists that name many people.
import { nullDateTime } from '#app/platform';
import { signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { isSignedAs, sign } from '../core/dataFolder';
import { addRoutes, caller } from '../core/routes';
import { settings } from '../core/settings';
import { UserPhoto } from './tables';

/** What its address is signed over: only who was shown a photo can ask for it, and a new one has a new address. */
const markOf = (photo: { UserId: number; ChangedOn: string | null }) =>
  `photo ${photo.UserId} ${photo.ChangedOn ?? nullDateTime}`;

/** Addresses of those who have a photo. */
export async function photoAddresses(userIds: readonly number[]): Promise<Map<number, string>> {
  const found = await queryOver({ UserPhoto })
    .selectFrom('UserPhoto')
    .where('UserId', 'in', userIds)
    .select(['UserId', 'ChangedOn'])
    .execute();
  return new Map(
    found.map((photo) => [photo.UserId, `${settings.origin}/photos/${photo.UserId}/${sign(markOf(photo))}`]),
  );
}

addRoutes((app) => {
  app.get<{ Params: { userId: string; signature: string } }>(
    '/photos/:userId/:signature',
    { config: { takesPass: true } },
    async (request, reply) => {
      signedIn(await caller(request, reply));
      const photo = await UserPhoto.first((q) => q.where('UserId', '=', Number(request.params.userId) || 0));
      if (!photo || !isSignedAs(markOf(photo), request.params.signature)) return reply.code(404).send();
      return reply
        .headers({
          'content-type': photo.MimeType,
          'cache-control': 'private, max-age=86400, immutable',
          vary: 'cookie',
        })
        .send(Buffer.from(photo.Content));
    },
  );
});

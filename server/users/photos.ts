// Photos of colleagues at an address of their own, for lists that name many people.
import { signedIn } from '../core/actions';
import { queryOver } from '../core/database';
import { addRoutes, caller } from '../core/routes';
import { settings } from '../core/settings';
import { UserPhoto } from './tables';

/** Addresses of those who have a photo. */
export async function photoAddresses(userIds: readonly number[]): Promise<Map<number, string>> {
  const found = await queryOver({ UserPhoto })
    .selectFrom('UserPhoto')
    .where('UserId', 'in', userIds)
    .select('UserId')
    .execute();
  return new Map(found.map(({ UserId }) => [UserId, `${settings.origin}/photos/${UserId}`]));
}

addRoutes((app) => {
  app.get<{ Params: { userId: string } }>('/photos/:userId', async (request, reply) => {
    signedIn(await caller(request, reply));
    const photo = await UserPhoto.first((q) => q.where('UserId', '=', Number(request.params.userId)));
    if (!photo) return reply.code(404).send();
    // a new photo shows within some minutes
    return reply
      .headers({ 'content-type': photo.MimeType, 'cache-control': 'private, max-age=300', vary: 'cookie' })
      .send(Buffer.from(photo.Content));
  });
});

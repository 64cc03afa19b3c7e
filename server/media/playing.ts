// The files of a stream, for those who may see the video.
import { Refusal, signedIn } from '../core/actions';
import { addRoutes, caller } from '../core/routes';
import { streamsPath } from './site';
import { Video } from './tables';
import { folderOf, isShownTo } from './videos';

addRoutes((app) => {
  app.get<{ Params: { folder: string; file: string } }>(
    `${streamsPath}/:folder/:file`,
    { config: { takesPass: true } },
    async (request, reply) => {
      const asking = await caller(request, reply);
      signedIn(asking);
      const { folder, file } = request.params;
      const video = await Video.first((q) => q.where('Folder', '=', folder));
      if (!video || !(await isShownTo(asking.userId, video)))
        throw new Refusal('Deze video is er niet meer, of is niet met je gedeeld.');
      // the next user of this browser has another session, and asks again
      reply.headers({ 'cache-control': 'private, max-age=86400, immutable', vary: 'cookie' });
      return reply.sendFile(file, folderOf(video), { cacheControl: false });
    },
  );
});

// A page that holds nothing but the video site's player. The site plays only for a page that says where it is from,
// which that of an installed app cannot: it frames this one.
import { createHash } from 'node:crypto';
import { playerPage } from '#app/platform/screens/framedSites';
import { addRoutes } from '../core/routes';
import { settings } from '../core/settings';
import { isVideoId, playerOf } from './links';

const style = 'html, body, iframe { margin: 0; width: 100%; height: 100%; border: 0; overflow: hidden }';
const policy = [
  "default-src 'none'",
  `style-src 'sha256-${createHash('sha256').update(style).digest('base64')}'`,
  `frame-src ${new URL(playerOf('')).origin}`,
  `frame-ancestors 'self' ${settings.phoneOrigins.join(' ')}`,
];
const headers = {
  'content-security-policy': policy.join('; '),
  'referrer-policy': 'strict-origin-when-cross-origin',
  'cache-control': 'public, max-age=86400',
};

addRoutes((app) => {
  app.get<{ Params: { id: string } }>(`${playerPage}:id`, ({ params: { id } }, reply) => {
    if (!isVideoId(id)) return reply.callNotFound();
    return reply
      .headers(headers)
      .type('text/html; charset=utf-8')
      .send(`<!doctype html>
<html lang="nl">
  <title>Video</title>
  <style>${style}</style>
  <iframe title="Video" src="${playerOf(id)}" allowfullscreen></iframe>
</html>
`);
  });
});

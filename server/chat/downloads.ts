// The page from which a phone's own browser downloads files of a conversation. That browser has no session: the
// address is the key, for ten minutes.
import { randomUUID } from 'node:crypto';
import { MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { Download_GetChatDownloadPreviewLink } from '#app/chat/Chatting_MCW/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { findFile, signedAddress } from '../core/files';
import { addRoutes } from '../core/routes';
import { settings } from '../core/settings';
import { downloadPage } from './downloadPage';
import { maySee, placeIn } from './members';
import { Message } from './tables';

/**
 * Used for both the signed file addresses and the page, so that the two end at about the same
 * time.
 */
const minutes = 10;
/**
 * Kept in the memory of this process: a restart ends all links before their time.
 */
const pages = new Map<string, { until: number; html: string }>();
/**
 * Matched from start to end, with room for one lowercase suffix after the app's name. Anything
 * else that a phone sends gives a page without a link back.
 */
const ownApp = /^nl\.vora\.velaro(\.[a-z]+)?:\/\/Velaro$/;

serve(Download_GetChatDownloadPreviewLink, signedIn, async (wish, caller) => {
  const { LocalConversationId: id, gGUID, BaseDeeplink } = wish;
  const { member } = await placeIn(id, caller.userId);
  const { Id } = await findFile(wish.FileURL, caller);
  // names and kinds are those that the server knows, whatever the phone says
  const messages = await Message.rows((q) =>
    (gGUID ? q.where('GroupImageGUID', '=', gGUID).where('FileId', '<>', '') : q.where('FileId', '=', Id))
      .where('ConversationId', '=', id)
      .orderBy('CreatedOn'),
  );
  // Being in the conversation is not enough: each message must also be visible to this member, so
  // a group may yield fewer files than were sent.
  const seen = messages.filter((message) => maySee(member, message));
  // The file asked for must be among the visible ones. This also refuses a `gGUID` of another
  // group than the file's.
  if (!seen.some(({ FileId }) => FileId === Id)) throw new Refusal('Dit bestand hoort niet bij dit gesprek.');
  const files = await Promise.all(
    seen.map(async ({ FileId, FileName, MessageTypeId }) => ({
      name: FileName,
      address: await signedAddress(FileId, caller, minutes),
      isPicture: MessageTypeId === MessageType.image,
    })),
  );
  const back = ownApp.test(BaseDeeplink)
    ? `${BaseDeeplink}/ConversationDetail?LocalConversationId=${id}`
    : '';
  return { FilePreviewDownloadURL: `${settings.origin}/files/download/${keep(downloadPage(files, back))}` };
});

/**
 * Clears out expired pages whenever a new one is kept, so no timer is needed. Deleting from a Map
 * while looping over it is allowed.
 */
function keep(html: string): string {
  for (const [key, { until }] of pages) if (until < Date.now()) pages.delete(key);
  const key = randomUUID();
  pages.set(key, { until: Date.now() + minutes * 60_000, html });
  return key;
}

addRoutes((app) => {
  app.get<{ Params: { key: string } }>('/files/download/:key', (request, reply) => {
    const page = pages.get(request.params.key);
    // Tested again here, since an expired page stays in the map until the next `keep`.
    if (!page || page.until < Date.now())
      throw new Refusal('Deze link is verlopen. Open het bestand opnieuw in de app.');
    // The policy allows just what the page uses: its inline style and pictures from the same
    // origin. `no-store` and `no-referrer` keep page and address from lingering elsewhere, as the
    // address alone opens it.
    return reply
      .headers({
        'content-type': 'text/html; charset=utf-8',
        'content-security-policy':
          "default-src 'none'; img-src 'self'; style-src 'unsafe-inline'; frame-ancestors 'none'",
        'cache-control': 'no-store',
        'referrer-policy': 'no-referrer',
      })
      .send(page.html);
  });
});

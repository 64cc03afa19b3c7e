// Everybody has one draft at most.
import { Post_DeleteDraft, Post_GetDraftByUserId } from '#app/feed/Feed_MCS/serverActions';
import { Refusal, serve, signedIn } from '../core/actions';
import { endSession, isKeptSince, isWrittenElsewhere, removePost } from './posts';
import { Post } from './tables';

// whoever the phone names: a draft is for its author's eyes
serve(Post_GetDraftByUserId, signedIn, async (_, { userId }) => {
  const draft = await Post.first((q) => q.where('CreatedBy', '=', userId).where('IsDraft', '=', true));
  return { PostId: draft?.Id };
});

serve(Post_DeleteDraft, signedIn, async ({ PostId, GUID, CreatedOn, SaveNumber }, caller) => {
  const isNamed = !PostId && GUID;
  if (isNamed) endSession(GUID);
  else if (isKeptSince(GUID, SaveNumber)) return {};
  const post = await Post.first((q) => (isNamed ? q.where('GUID', '=', GUID) : q.where('Id', '=', PostId)));
  if (!post) return {};
  if (post.CreatedBy !== caller.userId) throw new Refusal('Dit is geen concept van jou.');
  // the answer to that got lost, or it was placed on another phone
  if (!post.IsDraft) throw new Refusal('Dit bericht is al geplaatst. Je kunt het in het nieuws verwijderen.');
  if (isWrittenElsewhere(post, { GUID, CreatedOn }))
    throw new Refusal(
      'Je hebt dit concept ergens anders verder geschreven. Dat blijft staan, en opent bij een nieuw bericht.',
    );
  await removePost(caller, post.Id);
  return {};
});

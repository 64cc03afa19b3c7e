// The poll of a post: one question, of whose options everybody chooses one.

import { PostContentType } from '#app/feed/Feed_MCS/staticLists';
import {
  type SurveySimplified_CreateStrRec,
  SurveySimplified_GetForUserStrRec,
  SurveySimplified_QuestionAndUserStatusRec,
} from '#app/feed/Survey_MCS/records';
import { Refusal } from '../core/actions';
import { transaction, type Within } from '../core/database';
import { type Actor, momentOf } from '../users/actor';
import { findPost, postFor } from './readers';
import { ChosenOption, Options, Post, PostSurvey, Question, Survey } from './tables';

/** Makes a post a poll. */
export const addPoll = (actor: Actor, PostId: number, poll: SurveySimplified_CreateStrRec) =>
  transaction(async (within) => {
    const CreatedOn = momentOf(actor);
    // The question's text serves twice, as the title of the survey and of its one question. The
    // rows are made from the outside in, because each needs the identifier of the one before.
    const survey = Survey.rec({ Title: poll.Question, CreatedBy: actor.userId, CreatedOn });
    const SurveyId = await Survey.create(survey, within);
    const asked = Question.rec({ SurveyId, Title: poll.Question, IsRequired: true, Order: 1 });
    const QuestionId = await Question.create(asked, within);
    // Order counts from 1 by place in the list: three options get 1, 2 and 3, and pollOf sorts by
    // it.
    for (const [i, { Option }] of poll.OptionsList.entries())
      await Options.create({ Id: 0, Option, Order: i + 1, QuestionId }, within);
    // questionOf starts from this row; without it the post would have no poll for the functions
    // below.
    await PostSurvey.createOrUpdate({ PostId, SurveyId }, within);
    // A later save of the post keeps this content type, so editing its text does not turn the poll
    // back into a message.
    await Post.update({ PostContentTypeId: PostContentType.survey }, { Id: PostId }, within);
  });

/**
 * Follows the link to the survey and takes its first question; undefined when the post has no
 * link.
 */
async function questionOf(PostId: number, within?: Within) {
  const link = await PostSurvey.first((q) => q.where('PostId', '=', PostId), within);
  return link && Question.first((q) => q.where('SurveyId', '=', link.SurveyId), within);
}
const choiceOf = (UserId: number, QuestionId: number, within?: Within) =>
  ChosenOption.first((q) => q.where('QuestionId', '=', QuestionId).where('UserId', '=', UserId), within);

/** The poll with the user's own choice; empty when there is none to see. */
export async function pollOf(userId: number, PostId: number): Promise<SurveySimplified_GetForUserStrRec> {
  // A poll on a post that is hidden from the user looks the same as no poll at all.
  const question = (await findPost(userId, PostId)) && (await questionOf(PostId));
  if (!question) return SurveySimplified_GetForUserStrRec();
  const options = await Options.rows((q) => q.where('QuestionId', '=', question.Id).orderBy('Order'));
  // Without a choice this is undefined and equals no option's Id, so every option comes back
  // unselected.
  const chosen = await choiceOf(userId, question.Id);
  return {
    Question: { QuestionId: question.Id, Title: question.Title },
    OptionsList: options.map(({ Id, Option, Order }) => ({
      OptionId: Id,
      Option,
      Order,
      IsSelected: Id === chosen?.OptionsId,
    })),
  };
}

/** The same in short, for the feed. */
export const pollStatusOf = async (userId: number, PostId: number) =>
  (await findPost(userId, PostId))
    ? pollInShort(userId, PostId)
    : SurveySimplified_QuestionAndUserStatusRec();

/** For one who is known to see the post. */
export async function pollInShort(userId: number, PostId: number) {
  const question = await questionOf(PostId);
  const chosen = question && (await choiceOf(userId, question.Id));
  return SurveySimplified_QuestionAndUserStatusRec({ Question: question?.Title, HasUserAnswered: !!chosen });
}

/** An answer stands: another one is refused. */
export async function answerPoll(
  actor: Actor,
  { PostId, QuestionId, OptionId }: { PostId: number; QuestionId: number; OptionId: number },
) {
  const UserId = actor.userId;
  // Refuses a draft too, even to its author, whom findPost would still let see it.
  await postFor(UserId, PostId);
  const question = await questionOf(PostId);
  const option = await Options.first((q) =>
    q.where('Id', '=', OptionId).where('QuestionId', '=', QuestionId),
  );
  // The option must belong to the question that was sent, and that question to this post. With
  // either check gone, an option of another poll could be recorded here.
  if (!question || question.Id !== QuestionId || !option) throw new Refusal('Kies eerst een antwoord.');
  const choice = { QuestionId, UserId, OptionsId: OptionId, CreatedOn: momentOf(actor) };
  // Answers the choice that counts: the former one if there is one, otherwise the new one.
  const standing = await transaction(async (within) => {
    const former = await choiceOf(UserId, QuestionId, within);
    if (!former) await ChosenOption.create(choice, within);
    return former ?? choice;
  });
  // After a choice of option 7, sending 7 again passes and writes nothing; sending 8 is refused
  // and 7 stays.
  if (standing.OptionsId !== OptionId) throw new Refusal('Je hebt al geantwoord.');
}

export async function deletePoll(PostId: number, within: Within) {
  // Looked up before anything goes, since the link deleted last is what leads to it. A post
  // without a poll is no error: removing any post comes through here.
  const question = await questionOf(PostId, within);
  if (!question) return;
  await ChosenOption.delete({ QuestionId: question.Id }, within);
  await Options.delete({ QuestionId: question.Id }, within);
  await Question.delete({ Id: question.Id }, within);
  await Survey.delete({ Id: question.SurveyId }, within);
  await PostSurvey.delete({ PostId }, within);
}

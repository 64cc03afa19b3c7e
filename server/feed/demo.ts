// The feed of the demonstration. It was all written through the functions that the app's calls run, some hours ago.
import { readFile } from 'node:fs/promises';
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import {
  PostEditAttachmentRec,
  PostEditStrRec,
  PostRec,
  PostSharingStrRec,
  PostVideoAttachmentRec,
} from '#app/feed/Feed_MCS/records';
import {
  FeedSetting,
  PostAttachmentType,
  PostSharingOption,
  PostSharingStatus,
} from '#app/feed/Feed_MCS/staticLists';
import { OptionStrRec } from '#app/feed/Survey_MCS/records';
import { updateChannels } from '../chat/channels';
import { Conversation } from '../chat/tables';
import { pdfOf } from '../documents/demoPdf';
import { uploadDemoVideo } from '../media/demo';
import { demoDepartments, demoStores, demoUsers } from '../users/demo';
import { by } from '../users/demoMoments';
import { parkUpload } from './attachments';
import { changeFeedSetting } from './features';
import { addPoll, answerPoll, pollOf } from './polls';
import { savePost } from './posts';
import { addComment, likePost } from './responses';
import { handleForStore } from './stores';

const { utrecht, bilthoven, zeist } = demoStores;
const { sanne, jamila, daan, peter, emre, lotte, naomi, ruben } = demoUsers;
/** But Mila, whose first day in the app is still to come. */
const everybody = [sanne, jamila, daan, peter, emre, lotte, naomi, ruben];

/**
 * Only text is required. For what is left out, write falls back on an empty title, no pictures, no
 * likes and the Utrecht store.
 */
interface Piece {
  title?: string;
  text: string;
  /** Numbers of the demonstration's pictures. */
  pictures?: number[];
  /**
   * The file's name and then its bytes, because write spreads this pair into the first two
   * parameters of park.
   */
  document?: [string, Uint8Array];
  video?: string;
  store?: number;
  /** The whole store without one. */
  channel?: number;
  isForStores?: boolean;
  isDraft?: boolean;
  /** In how many hours it begins to show. */
  showsIn?: number;
  /**
   * The position in this list decides when each like falls, see the loop in write.
   */
  likes?: number[];
  /** Who, how many hours after the post, what. */
  comments?: [number, number, string][];
}

/**
 * Places one post on behalf of its author and returns its identifier, so that a poll can still be
 * hung on it. Attachments are parked before the post is saved, under the GUID that savePost gets
 * as well; likes and comments come last because they need the identifier.
 */
async function write(userId: number, hoursAgo: number, piece: Piece): Promise<number> {
  const { title = '', text, pictures = [], document, video, store = utrecht, likes = [] } = piece;
  const actor = by(userId, hoursAgo, store);
  // Author and moment make the name of the session, so two pieces of one author must differ in
  // hoursAgo or they would share their uploads' name.
  const GUID = `demo ${userId} ${hoursAgo}`;
  const park = async (FileName: string, BinaryData: Uint8Array, AttachmentTypeId: number) =>
    PostEditAttachmentRec({
      TemporaryBlobId: await parkUpload(actor, { SessionGUID: GUID, BinaryData, FileName, AttachmentTypeId }),
    });
  const ImageList = [];
  // One by one, so that the list keeps the order of the piece: [2, 6, 5] gives winkel-2, winkel-6
  // and winkel-5.
  for (const n of pictures) {
    const content = await readFile(new URL(`../demo/art/demo-${n}.jpg`, import.meta.url));
    ImageList.push(await park(`winkel-${n}.jpg`, content, PostAttachmentType.image));
  }
  const FileList = document ? [await park(...document, PostAttachmentType.file)] : [];
  // A video is not parked like the others. It is uploaded by its name first, and the post's
  // VideoAttachment refers to it only by that name and its type.
  if (video) await uploadDemoVideo(userId, video);

  // PostId 0 stands for a post that does not exist yet.
  const whole = wholeStoreChoice({ StoreId: store, PostId: 0 });
  const { conversation } = PostSharingOption;
  // Made for each piece but used only for one with a channel. It is spread after the choice of the
  // whole store, so its PostSharingStrList is the one that counts.
  const channel = PostSharingStrRec({
    PostSharingOptionId: conversation,
    PostSharingEntityId: piece.channel,
  });
  // Hours ahead are negative hours ago: showsIn 44 asks for the moment of -44. It counts from now,
  // not from the moment of writing.
  const VisibleFrom = piece.showsIn ? by(userId, -piece.showsIn).at : undefined;
  const post = PostRec({ Title: title, Text: text, VisibleFrom });
  const id = await savePost(
    actor,
    {
      Post: PostEditStrRec({ Post: post, ...whole, ...(piece.channel && { PostSharingStrList: [channel] }) }),
      ...{ GUID, ImageList, FileList, StoreId: store },
      ...{ IsDraftPost: piece.isDraft ?? false, IsToSendFeed: piece.isDraft },
      VideoAttachment: PostVideoAttachmentRec(video ? { FileName: video, MimeType: 'video/mp4' } : {}),
    },
    piece.isForStores,
  );
  // Like number i falls (i + 1) / 20 of the post's age after the post. With a post of 20 hours ago
  // the first comes 19 hours ago and the second 18. From the twentieth liker on, the moment would
  // no longer lie in the past.
  for (const [i, liker] of likes.entries())
    await likePost(by(liker, hoursAgo * (1 - (i + 1) / 20), store), { PostId: id, StoreId: store });
  // The hours of a comment count from the post: 2 hours after a post of 26 hours ago is 24 hours
  // ago. They must stay below hoursAgo, or the comment would lie in the future.
  for (const [writer, later, Text] of piece.comments ?? [])
    await addComment(by(writer, hoursAgo - later, store), { PostId: id, StoreId: store, Text });
  return id;
}

/**
 * Used for likes, so that an author does not like their own post.
 */
const without = (...some: number[]) => everybody.filter((id) => !some.includes(id));

/**
 * The posts need not be written in the order of their dates, since each call carries its own
 * moment. What does matter is that a poll follows its post and that the channels are updated
 * before one is looked up.
 */
async function makeStorePosts() {
  await write(jamila, 1.6, {
    title: 'Zo staat het woonplein erbij',
    text: 'Top gedaan, vroege ploeg! Houd de voorste schappen vol tot 18:00 en draai het kaartje om zodra een kussen op is. Vanaf maandag wisselen we de lampen op de bovenste plank. Het plan vind je hieronder.',
    pictures: [1, 4],
    document: [
      'Presentatieplan.pdf',
      pdfOf('Presentatieplan woonplein', [
        'Boven: lampen, van donker naar licht',
        'Onder: kussens en plaids op kleur',
        'Tafel: servies voor vier personen',
      ]),
    ],
    likes: without(jamila),
    comments: [
      [daan, 0.4, 'Ziet er strak uit. Ik vul om twee uur de kussens bij.'],
      [sanne, 0.6, 'Prijskaartjes liggen al klaar bij de balie.'],
    ],
  });

  const outing = await write(peter, 17, {
    title: 'Wanneer plannen we het teamuitje?',
    text: 'Kies de avond die jou het beste past.',
    likes: [emre, naomi, daan],
  });
  const evenings = ['Vrijdagavond', 'Zaterdagavond', 'Zondagmiddag'];
  // Asked by the author of the post and at the same moment, 17 hours ago.
  await addPoll(by(peter, 17), outing, {
    Question: 'Wanneer plannen we het teamuitje?',
    OptionsList: evenings.map((Option, i) => OptionStrRec({ Option, Order: i + 1 })),
  });
  // The voters alternate between the first two options: emre and daan take one, naomi and jamila
  // the other, and the third gets no votes. They answer 16, 15, 14 and 13 hours ago, all after the
  // question.
  for (const [i, voter] of [emre, naomi, daan, jamila].entries()) {
    // The identifiers of the question and its options are read back from the stored poll, as an
    // answer must name both.
    const { Question, OptionsList } = await pollOf(voter, outing);
    const { OptionId } = OptionsList[i % 2];
    await answerPoll(by(voter, 16 - i), { PostId: outing, QuestionId: Question.QuestionId, OptionId });
  }

  await updateChannels();
  // If no such channel is found, the identifier below is undefined and write shares the post with
  // the whole store.
  const channel = await Conversation.first((q) =>
    q.where('StoreId', '=', utrecht).where('DepartmentId', '=', demoDepartments.wonen),
  );
  await write(daan, 26, {
    title: 'Nieuwe planten binnen',
    text: 'De varens en olijfboompjes staan in het magazijn. Geef ze water voor ze de winkel in gaan.',
    pictures: [3],
    channel: channel?.Id,
    likes: [sanne, jamila],
    comments: [[jamila, 2, 'Mooi! Zet er een paar bij de ingang.']],
  });
  await write(emre, 44, {
    text: 'Wie heeft de sleutel van de vitrine? Hij ligt niet op zijn plek.',
    comments: [
      [lotte, 0.3, 'Die heb ik nog, ik leg hem straks terug.'],
      [emre, 0.5, 'Top, dank je!'],
    ],
  });
  await write(naomi, 52, {
    title: 'Zo maken we de slaapkamer op',
    text: 'Een filmpje van de nieuwe opstelling op de eerste verdieping.',
    video: 'slaapkamer.mp4',
    likes: [sanne, emre, lotte, peter],
  });

  const older: [number, number, Piece][] = [
    [peter, 75, { title: 'Kassa 3 doet het weer', text: 'De monteur is geweest. Pinnen kan weer overal.' }],
    [jamila, 98, { title: 'Tafel van de week', text: 'Gedekt voor het voorjaar.', pictures: [2, 6] }],
    [naomi, 122, { title: 'Nieuwe badges', text: 'Ze liggen klaar in de kantine. Neem je oude mee.' }],
    [sanne, 147, { text: 'Bank Lund is uitverkocht, de volgende komen over twee weken.', pictures: [5] }],
    [
      peter,
      170,
      { title: 'Bedankt voor zaterdag', text: 'Het was de drukste dag van het jaar. Goed gedaan!' },
    ],
    [
      daan,
      196,
      { title: 'Lampen testen', text: 'Zet ze aan het eind van de dag allemaal uit.', pictures: [4] },
    ],
    [
      jamila,
      240,
      { title: 'Welkom Mila', text: 'Mila Bos komt ons versterken op Verlichting. Stel je even voor!' },
    ],
    [lotte, 290, { title: 'Folder van volgende week', text: 'Bekijk hem alvast op www.vora.test/folder.' }],
  ];
  // Without the author seven people remain, and the slice starts at 0 to 3 and ends before the
  // seventh. So a post gets six likes when userId % 4 is 0, and three when it is 3.
  for (const [userId, hoursAgo, piece] of older)
    await write(userId, hoursAgo, { ...piece, likes: without(userId).slice(userId % 4, 6) });
  // The store goes to the actor as well as to the post, so sanne writes this one as somebody in
  // Zeist.
  await write(sanne, 30, { text: 'De etalage is klaar. Kom kijken!', pictures: [6], store: zeist });
}

/** Sent to all stores. Two of them still wait in Utrecht. */
async function makePostsForStores() {
  const post = (hoursAgo: number, title: string, text: string) =>
    write(ruben, hoursAgo, { title, text, isForStores: true });
  const { posted, markedAsRead } = PostSharingStatus;
  // The identifier is kept because Utrecht handles this post 5 hours later, and the next one 10
  // hours later. Each handling must be dated after its post.
  const phones = await post(150, 'Bellen met de nieuwe toestellen', 'De handleiding staat bij Documenten.');
  await handleForStore(by(jamila, 145), { PostId: phones, StoreId: utrecht, status: posted });
  const printers = await post(100, 'Printers krijgen een update', 'Je hoeft zelf niets te doen.');
  await handleForStore(by(peter, 90), { PostId: printers, StoreId: utrecht, status: markedAsRead });
  await post(
    20,
    'Kassa’s dinsdag later aan',
    'Dinsdag zijn de kassa’s door onderhoud pas om 08:30 te gebruiken.',
  );
  await post(
    3,
    'Nieuwe handscanners',
    'Vanaf maandag krijgt elke winkel twee nieuwe scanners. Lever de oude in.',
  );
}

export async function makeDemoFeed() {
  await makeStorePosts();
  await makePostsForStores();
  await write(lotte, 35, {
    title: 'De voorjaarscollectie komt eraan',
    text: 'Zachte kleuren, veel linnen en servies van gerecycled steengoed. Over drie weken staat alles in de winkel; bekijk de collectie nu al op www.vora.test/voorjaar.',
    pictures: [2, 6, 5],
    isForStores: true,
    likes: [sanne, jamila, peter, naomi, daan],
    comments: [[daan, 3, 'Dat servies wil ik zelf ook!']],
  });
  await write(peter, 4, {
    title: 'Kasopmaak gaat anders',
    text: 'Vanaf vandaag tellen we de lades met z’n tweeën. De nieuwe lijst ligt in het kantoor.',
    showsIn: 44,
  });
  // The only piece that is kept as a draft. For a draft write also sets IsToSendFeed.
  await write(sanne, 5, {
    title: 'Extra handen voor zaterdag',
    text: 'We verwachten het druk op de woonafdeling. Wie kan er tussen 10:00 en 14:00 bijspringen? Laat het hieronder weten.',
    isDraft: true,
  });
  const { postCreation } = FeedSetting;
  // Made last but dated 400 hours ago, before the oldest post. It touches Bilthoven alone, where
  // none of the pieces is written.
  await changeFeedSetting(by(naomi, 400), { StoreId: bilthoven, FeedSettingId: postCreation, Value: false });
}

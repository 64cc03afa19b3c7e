// What people do in many roads.
import type { Page } from 'playwright-core';
import { UserShortInfoRec } from '#app/chat/Chatting_MCS/records';
import {
  ConversationMessageWrapper_SendText,
  Wrapper_LocalConversationStartOrChange,
} from '#app/chat/Chatting_MCS/serverActions';
import { ConversationType } from '#app/chat/Chatting_MCS/staticLists';
import { wholeStoreChoice } from '#app/feed/Feed_MCS/audience';
import { PostEditStrRec, PostRec } from '#app/feed/Feed_MCS/records';
import { Post_CreateOrUpdate } from '#app/feed/Feed_MCS/serverActions';
import { RequestDateSelectionRec } from '#app/planning/Planning_MCS/records';
import * as planning from '#app/planning/Planning_MCS/requestActions';
import { RequestType } from '#app/planning/Planning_MCS/staticLists';
import type { ServerAction } from '#app/platform/calls/serverActions';
import type { Fields, Values } from '#app/platform/records/records';
import { settled } from './screen';

/** Signs in at the directory as one of the demonstration's people: `signIn(page, 'Sanne')`. */
export async function signIn(page: Page, name: string): Promise<void> {
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Inloggen' }).click();
  const directory = await opened;
  const closed = directory.waitForEvent('close');
  await directory.getByRole('link', { name }).click();
  await closed;
}

/** Waits until the app is open: it begins on the news. */
export const seeNews = (page: Page) => page.locator('.active-screen .feed').waitFor();

/** Signs in and waits for the news; somebody with several stores goes to this one. */
export async function comeIn(page: Page, name: string, store = 'Utrecht Centrum'): Promise<void> {
  await signIn(page, name);
  const choice = page.locator('.entry-store').getByRole('button', { name: store });
  await choice.or(page.getByRole('navigation')).waitFor();
  if (await choice.isVisible()) await choice.click();
  await seeNews(page);
  await settled(page);
}

/** Out of reach of the server; the app's own files still load, as they do on a phone. */
export async function loseConnection(page: Page): Promise<void> {
  // while a first visit's service worker takes the page over, the browser may let the calls through all the same
  await page.waitForFunction(
    async () =>
      !(await navigator.serviceWorker.getRegistration()) || navigator.serviceWorker.controller !== null,
  );
  await page
    .context()
    .route(/\/(screenservices|moduleservices)\//, (route) => route.abort('internetdisconnected'));
}
/** These calls stay on their way until the connection is found again. */
export async function holdAnswers(page: Page, calls: string | RegExp): Promise<void> {
  await page.context().route(calls, () => {});
}
export const findConnection = (page: Page) => page.context().unrouteAll({ behavior: 'wait' });

/** Asks the server something as this phone's user, to set a scene. */
export async function ask<I extends Fields, O extends Fields>(
  page: Page,
  { endpoint, version, inputs, outputs }: ServerAction<I, O>,
  given: Partial<Values<I>>,
): Promise<Values<O>> {
  const reply = await page.context().request.post(new URL(`/${endpoint}`, page.url()).href, {
    data: { version, inputs: inputs.write(inputs(given)) },
    headers: { 'x-velaro': '1' },
  });
  return outputs.read((await reply.json()).outputs);
}

/** A chat message to somebody of the demonstration's first store, by their number. */
export async function writeTo(page: Page, LocalUserId: number, Message: string): Promise<void> {
  const applications = { ApplicationId: 'Velaro', DesktopApplicationId: 'KOVA' };
  const { LocalConversation } = await ask(page, Wrapper_LocalConversationStartOrChange, {
    ConversationTypeId: ConversationType.oneOnOne,
    UserShortInfoList: [UserShortInfoRec({ LocalUserId })],
    StoreId: 1,
    ...applications,
  });
  const LocalConversationId = LocalConversation.Id;
  const ConversationMessageGUID = crypto.randomUUID();
  const message = { LocalConversationId, Message, ConversationMessageGUID, ...applications };
  await ask(page, ConversationMessageWrapper_SendText, message);
}

/** A post for everybody in Utrecht. */
export async function publish(page: Page, Title: string): Promise<void> {
  const StoreId = 1;
  const Post = PostEditStrRec({ ...wholeStoreChoice({ StoreId, PostId: 0 }), Post: PostRec({ Title }) });
  await ask(page, Post_CreateOrUpdate, { Post, GUID: crypto.randomUUID(), StoreId, IsToSendFeed: true });
}

export async function askLeave(page: Page, Description: string): Promise<void> {
  const { LeaveRequestId } = await ask(page, planning.Wrapper_LeaveRequestCreateOrUpdate_Minimum, {
    StoreId: 1,
    RequestDateSelectionRec: RequestDateSelectionRec({
      RequestTypeId: RequestType.partOfDay,
      StartDateTime: '2037-03-03T09:00:00.000Z',
      EndDateTime: '2037-03-03T15:00:00.000Z',
      Description,
    }),
  });
  await ask(page, planning.WrapperClient_UpdateMyLeaveRequest_New, { LeaveRequestId });
}

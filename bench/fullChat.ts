// A phone that has been chatting for years, for the measures of the chat.
import type { Page } from 'playwright-core';
import { ConversationType, MessageType } from '#app/chat/Chatting_MCS/staticLists';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { Conversation, Member, Message, Recipient } from '#server/chat/tables';
import { demoStores, demoUsers } from '#server/users/demo';
import { signIn } from '../e2e/people';
import type { Bench } from './harness';
import { withOwnServer } from './ownServer';

const { sanne, jamila, daan } = demoUsers;
const length = 10_000;
/** The name of the long conversation, which stands first in the list, and its newest text. */
export const longName = 'Magazijn Utrecht';
const textOf = (n: number) => `Bericht ${n}: de levering staat in het magazijn, wie helpt met uitpakken?`;
export const newestText = textOf(length);

interface FullChat {
  /** Signed in, in her store, with everything on her phone. */
  sanne: Page;
  address: string;
  /** The conversation of 10,000 messages between Sanne and Jamila. */
  longId: number;
  /** The same phone for Jamila, who has only the long conversation of all this. */
  colleague(): Promise<Page>;
}

/** Runs a measure on a server of its own, where Sanne has 200 conversations more and 10,000 messages in one. */
export const withFullChat = <T>({ phone }: Bench, take: (chat: FullChat) => Promise<T>): Promise<T> =>
  withOwnServer(addGroups, async (address, longId) => {
    const enter = async (name: string) => synced(await phone(), address, name);
    return take({ sanne: await enter('Sanne'), address, longId, colleague: () => enter('Jamila') });
  });

/** Answers the long one. */
export async function addGroups(): Promise<number> {
  for (let n = 1; n < 200; n++) await addGroup(`Groep ${n}`, daan, 3, Date.now() - n * 3_600_000);
  return addGroup(longName, jamila, length, Date.now());
}

/** Two people who wrote in turns, ten minutes apart, and have read it all. */
async function addGroup(Name: string, other: number, count: number, until: number): Promise<number> {
  const at = (n: number) => new Date(until - (count - n) * 600_000).toISOString();
  const group = { StoreId: demoStores.utrecht, ConversationTypeId: ConversationType.group, Name };
  const ConversationId = await Conversation.create(Conversation.rec({ ...group, MembersChangedOn: at(0) }));
  for (const UserId of [sanne, other])
    await Member.create(
      Member.rec({ ConversationId, UserId, JoinedOn: at(0), ChangedOn: at(count), IsListed: true }),
    );
  await Message.createOrUpdateAll(
    Array.from({ length: count }, (_, i) =>
      Message.rec({
        GUID: crypto.randomUUID(),
        ConversationId,
        MessageTypeId: MessageType.text,
        MessageStatusId: MessageStatus.sent,
        Message: textOf(i + 1),
        CreatedBy: i % 2 ? other : sanne,
        CreatedOn: at(i + 1),
        ChangedOn: at(i + 1),
      }),
    ),
  );
  const messages = await Message.rows((q) => q.where('ConversationId', '=', ConversationId));
  await Recipient.createOrUpdateAll(
    messages.map(({ Id: MessageId, CreatedBy: SenderId, ChangedOn }) =>
      Recipient.rec({
        MessageId,
        ConversationId,
        SenderId,
        UserId: SenderId === sanne ? other : sanne,
        IsRead: true,
        ChangedOn,
      }),
    ),
  );
  return ConversationId;
}

async function synced(page: Page, address: string, name: string): Promise<Page> {
  await page.goto(address);
  await signIn(page, name);
  const store = page.getByRole('button', { name: 'Utrecht Centrum' });
  const tabs = page.getByRole('navigation');
  await store.or(tabs).first().waitFor({ timeout: 120_000 });
  if (!(await tabs.isVisible())) await store.click();
  await tabs.waitFor({ timeout: 120_000 });
  // the engine keeps its units until they are done
  await page.waitForFunction(
    () => !Object.entries(localStorage).some(([key, value]) => /sync/.test(key) && /\["/.test(value)),
    undefined,
    { timeout: 120_000 },
  );
  return page;
}

/*
 * Times a message from the tap on the send button on one phone to the higher badge on the other.
 * Both open the conversation first, and the receiver then leaves it.
 */
import { comeIn } from '../e2e/people';
import { openTab } from '../e2e/screen';
import { fieldOf, goBack, openChatTab, openConversation, sendButtonOf } from '../e2e/talking';
import { measure } from './harness';
import { lookFor, momentOf } from './inSight';

measure('a message sent to its badge on the other phone', '1000 ms', async ({ phone, address }) => {
  async function talkingTo(other: string, name: string) {
    const page = await phone();
    await page.goto(address);
    await comeIn(page, name);
    await openChatTab(page);
    await openConversation(page, other);
    return page;
  }
  const [sanne, jamila] = [await talkingTo('Jamila', 'Sanne'), await talkingTo('Sanne', 'Jamila')];
  // the badge counts conversations, and she has read this one now
  await goBack(sanne);
  await openTab(sanne, 'Documenten');
  await fieldOf(jamila).fill('Zijn de lampen er?');
  await sanne.waitForTimeout(1000);
  const selector = '.bottom-bar-item:nth-child(2) .badge';
  // Without a badge the list of texts is empty and `before` is 0, so a 1 is looked for; a badge of
  // 2 has to become 3.
  const [before = 0] = await sanne.locator(selector).allTextContents();
  // The lookout starts before the message is sent, so that even a very quick badge is seen.
  const seen = await lookFor(sanne, { selector, text: String(Number(before) + 1) });
  const sent = await momentOf(jamila, () => sendButtonOf(jamila).click());
  return (await seen()) - sent;
});

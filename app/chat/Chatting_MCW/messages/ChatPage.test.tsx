// @vitest-environment happy-dom
import { expect, onTestFinished, test } from 'vitest';
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { currentUserId } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { LocalConversationMessageRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { ChatPage } from './ChatPage';
import { linesOf } from './lines';
import { chatRecOf } from './queries';

const { processing, sent, read } = MessageStatus;
test.each([
  ['on its way', processing, ['Wordt verstuurd', 'Wordt verstuurd']],
  ['sent', sent, ['Verstuurd', 'Verstuurd']],
  ['read', read, ['Gelezen', 'Verstuurd']],
])('an own text that is %s says so; only that it was read can be hidden', (_, MessageStatusId, marks) => {
  // CreatedBy must be the current user, because the marks tested here belong to own messages.
  const row = { Id: 'a', CreatedBy: currentUserId(), MessageTypeId: MessageType.text, MessageStatusId };
  const lines = linesOf([chatRecOf(LocalConversationMessageRec(row))]);
  // The same lines are drawn twice, first with ShowMessageStatus on and then off, and marks holds
  // the labels in that order. A text that was read gives "Gelezen" and then "Verstuurd".
  const shown = [true, false].map((ShowMessageStatus) => {
    const page = showBlock(ChatPage, {
      inputs: { lines, ShowMessageStatus, readByAll: new Set<string>(), taps: { beside() {} } },
    });
    onTestFinished(page.end);
    // The mark is an image without text, so its label is what can be compared; without a mark this
    // is undefined and the test fails.
    return page.find('[role=img]')?.getAttribute('aria-label');
  });
  expect(shown).toEqual(marks);
});

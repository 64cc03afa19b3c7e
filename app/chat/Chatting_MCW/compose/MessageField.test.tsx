// @vitest-environment happy-dom

import { expect, onTestFinished, test } from 'vitest';
import { nextTick } from 'vue';
import { showBlock } from '#app/platform/blocks/testing';
import { MessageField } from './MessageField';

// The second text puts a line of 14 characters before "Tot zo". The caret stood at 6 and has to
// move along to 20; staying at 6 would put it in the middle of the new line.
test('who types on stands behind a text that came back, in an empty field too', async () => {
  const { given, find, end } = showBlock(MessageField, { inputs: { value: '' } });
  onTestFinished(end);
  const field = find<HTMLTextAreaElement>('textarea')!;
  for (const value of ['Tot zo', 'Ben je er al?\nTot zo']) {
    given.value = value;
    await nextTick();
    expect([field.value, field.selectionStart]).toEqual([value, value.length]);
  }
});

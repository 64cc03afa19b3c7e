/*
 * Calls entries of `pageScripts` as a script would, against a transport that gives every call the
 * same answer and keeps the inputs sent.
 */
import { expect, test } from 'vitest';
import { useTransport } from '#app/platform/calls/serverCall';
import { pageScripts } from './pageScripts';

test('a script gives plain values or none, and gets the outputs by name', async () => {
  const asked: unknown[] = [];
  useTransport(async (_method, _path, body) => {
    asked.push(JSON.parse(body!).inputs);
    return { status: 200, text: '{"outputs":{"PostId":4,"FormattedURL":"http://12"}}' };
  });
  expect(await pageScripts.Format_NumberComments()).toEqual({ FormattedNumberOfComments: '0 reacties' });
  expect(await pageScripts.Wrapper_GetDraftPostByUserId()).toEqual({ PostId: 4 });
  expect(await pageScripts.Format_AddHttptoURL(12)).toEqual({ FormattedURL: 'http://12' });
  expect(await pageScripts.Wrapper_DeleteDraftPost(4)).toEqual({});
  // Four scripts but three requests, as the comment count needs no server. The missing user went
  // out as 0, the number 12 as text.
  expect(asked).toEqual([{ UserId: 0 }, { URL: '12' }, expect.objectContaining({ PostId: 4 })]);
});

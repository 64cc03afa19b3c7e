/*
 * Checks that the pairs of a push become a record with a fixed set of fields, whichever pairs are
 * missing, doubled or unknown.
 */
import { expect, test } from 'vitest';
import { PushNotificationField_GetNotificationFields } from './notifications';

const decode = (...pairs: [string, string][]) =>
  PushNotificationField_GetNotificationFields(pairs.map(([Key, Value]) => ({ Key, Value })));

test('a push tells its module, its type and its attributes', () => {
  const nothing = { ModuleTypeId: 0, PushNotificationTypeId: 0, StoreId: 0 };
  const noTexts = { Attribute1: '', Attribute2: '', Attribute3: '', Attribute4: '' };
  expect(decode()).toEqual({ ...nothing, ...noTexts });
  // `nieuw` is no identifier and reads as 0, the first Attribute1 wins, spaces in a text stay, and
  // the unknown key is left out.
  expect(
    decode(
      ['ModuleTypeId', '1'],
      ['PushNotificationTypeId', 'nieuw'],
      ['Attribute1', '12'],
      ['Attribute1', '13'],
      ['Attribute4', ' vier '],
      ['StoreId', '4'],
      ['Onbekend', 'x'],
    ),
  ).toEqual({ ...nothing, ...noTexts, ModuleTypeId: 1, StoreId: 4, Attribute1: '12', Attribute4: ' vier ' });
});

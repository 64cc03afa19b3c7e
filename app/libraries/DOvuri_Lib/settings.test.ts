/*
 * Runs the settings, the failure texts, the synchronisation marker and the video upload against a
 * real store in memory; only the upload to the media service is mocked. The store is connected
 * once, and the settings are emptied before each test, so a test first keeps the settings it
 * needs. The marker's table and the calls counted by the mock are not cleared here, so some tests
 * depend on their place in the file.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  CommunicationFailure,
  joinDateTime,
  nullDateTime,
  ServerFailure,
  SystemFailure,
  UserException,
} from '#app/platform';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { askAgain, failureText } from './failures';
import {
  LastSynchronizationDateTime_CreateOrUpdate,
  LastSynchronizationDateTime_Get,
} from './lastSynchronization';
import { LocalGeneralSettingRec, PostVideoAttachmentRec } from './records';
import {
  LocalGeneralSetting_FormatValue,
  LocalGeneralSetting_GetByCode,
  LocalGeneralSetting_GetGenericErrorMessage,
} from './settings';
import { ValueType } from './staticLists';
import { LastSynchronizationDateTime, LocalGeneralSetting } from './tables';
import { Video_UploadVideoToAzure } from './video';

/**
 * Vitest moves `vi.mock` above the imports. `vi.hoisted` moves this along with it; a plain
 * constant would not exist yet when the factory runs.
 */
const upload = vi.hoisted(() => vi.fn());
vi.mock('#app/media/AzureMediaServices_IS/upload', () => ({ UploadVideoBinaryToAzure: upload }));

beforeAll(async () => store.connect((await openMemory()).engine.run));
beforeEach(() => LocalGeneralSetting.deleteAll());
const keep = (Code: string, TextValue: string) =>
  LocalGeneralSetting.create(LocalGeneralSettingRec({ Code, TextValue, ValueTypeId: ValueType.text }));

test('a setting is read by its code; a missing one has no built-in text', async () => {
  await keep('GENERICERRORMESSAGE', 'Er ging iets mis.');
  expect(await LocalGeneralSetting_GetGenericErrorMessage()).toBe('Er ging iets mis.');
  // An unknown code gives an empty record, not undefined, so callers can read `TextValue` without
  // a check.
  expect(await LocalGeneralSetting_GetByCode('KOVAFILEMAXSIZE')).toEqual(LocalGeneralSettingRec());
});

test('a failure gets its own text for the user, or that of its kind; the runtime’s own go on', async () => {
  await keep('GENERICERRORMESSAGE', 'Er ging iets mis.');
  await keep('GENERICCOMMERRORMSG', 'Geen verbinding.');
  expect(await failureText('test', new Error('x'))).toBe('Er ging iets mis.');
  expect(await failureText('test', new CommunicationFailure('x'))).toBe('Geen verbinding.');
  expect(await failureText('test', new UserException('Test.Refused', 'Te laat.'))).toBe('Te laat.');
  // This kind is thrown again instead of being turned into a text.
  await expect(failureText('test', new SystemFailure('x'))).rejects.toThrow(SystemFailure);
});

test('a fetch that a dead line keeps away is made again, ever more seldom', async () => {
  const waits: number[] = [];
  const ask = () => Promise.reject(new CommunicationFailure('x'));
  // Stands in for the timer: it notes the wait and asks again at once. `push` returns the new
  // length, so the first four waits lead to another try and the fifth ends the chain.
  const later = (again: () => unknown, wait: number) => waits.push(wait) < 5 && again();
  await ask().catch(askAgain(later, ask));
  // The wait triples from 5000 to 15,000 and 45,000; the next would be 135,000 and is held at
  // 60,000. `waitFor` is needed because each new try fails asynchronously.
  await vi.waitFor(() => expect(waits).toEqual([5000, 15_000, 45_000, 60_000, 60_000]));
});

test.each([
  [{ ValueTypeId: ValueType.number, NumberValue: 7.5 }, '7,5'],
  [
    { ValueTypeId: ValueType.dateTime, DateTimeValue: joinDateTime('2026-06-03', '14:05:00') },
    '03-06-2026 14:05',
  ],
  [{ ValueTypeId: ValueType.dateTime }, ''],
  [{ ValueTypeId: ValueType.boolean, BooleanValue: true }, 'Ja'],
  [{ ValueTypeId: ValueType.text, TextValue: 'DEVELOPMENT' }, 'DEVELOPMENT'],
])('%o shows as "%s"', (values, shown) => {
  // Numbers follow Dutch notation, hence the comma in '7,5'. A date that was never set shows as
  // nothing, not as the null date.
  expect(LocalGeneralSetting_FormatValue(LocalGeneralSettingRec(values))).toBe(shown);
});

test('the marker of the last synchronisation stays one row', async () => {
  // Holds only while no earlier test in this file has written the marker.
  expect(await LastSynchronizationDateTime_Get()).toBe(nullDateTime);
  const [first, second] = ['2026-06-03T10:00:00.000Z', '2026-06-03T11:00:00.000Z'];
  // Both writes start before either is done. If each looked for a row first and found none, there
  // could be two; the checks below ask for one row, with the later call's value.
  await Promise.all([first, second].map(LastSynchronizationDateTime_CreateOrUpdate));
  expect(await LastSynchronizationDateTime_Get()).toBe(second);
  // A null date empties the marker but keeps its row.
  await LastSynchronizationDateTime_CreateOrUpdate(nullDateTime);
  expect(await LastSynchronizationDateTime.rows()).toMatchObject([{ LastSyncDateTime: nullDateTime }]);
});

test('a video goes up with the transform that is set now, and never without one', async () => {
  // The mock would report success, so the first failure below can only come from the missing
  // transform name.
  upload.mockResolvedValue({ Jobname: 'job-1', Result: true, ErrorMessage: '' });
  await keep('GENERICERRORMESSAGE', 'Er ging iets mis.');
  const video = PostVideoAttachmentRec({
    FileName: 'a.mp4',
    MimeType: 'video/mp4',
    FileContent: new Blob(['x']),
  });
  const failed = { Result: false, ErrorMessage: 'Er ging iets mis.' };
  expect(await Video_UploadVideoToAzure(video)).toEqual(failed);
  // Relies on no earlier test having reached the upload, as the mock's calls add up.
  expect(upload).not.toHaveBeenCalled();

  await keep('KOVAVIDEOTRANSFNAME', 'VelaroHls');
  // The job name from the answer is not passed on to the caller.
  expect(await Video_UploadVideoToAzure(video)).toEqual({ Result: true, ErrorMessage: '' });
  expect(upload).toHaveBeenCalledWith({
    FileName: 'a.mp4',
    FileBinary: video.FileContent,
    ContentType: 'video/mp4',
    TransformName: 'VelaroHls',
    VideoDescription: 'a.mp4',
  });
  // Holds for one call. A rejected upload must still end in an ordinary result with a text for the
  // user.
  upload.mockRejectedValueOnce(new Error('x'));
  expect(await Video_UploadVideoToAzure(video)).toEqual(failed);
});

test.each([
  [new ServerFailure('forbidden', 'Deze video is niet af te spelen.'), 'Deze video is niet af te spelen.'],
  [new CommunicationFailure('Failed to fetch'), 'Geen verbinding.'],
  [new Error('Fetch API request failed. Status code: 413'), 'Er ging iets mis.'],
])('after %s the user reads "%s"', async (Failure, shown) => {
  await keep('GENERICERRORMESSAGE', 'Er ging iets mis.');
  await keep('GENERICCOMMERRORMSG', 'Geen verbinding.');
  await keep('KOVAVIDEOTRANSFNAME', 'VelaroHls');
  // Here the upload does not reject but answers with the failure inside. `ErrorMessage` holds the
  // raw text, such as the one with status code 413, so the text for the user has to come from
  // `Failure`.
  upload.mockResolvedValueOnce({ Jobname: '', Result: false, ErrorMessage: Failure.message, Failure });
  expect(await Video_UploadVideoToAzure(PostVideoAttachmentRec())).toEqual({
    Result: false,
    ErrorMessage: shown,
  });
});

// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import {
  BinaryDataSize,
  BinaryDataToText,
  BinarySizeFormat,
  TextToBinaryData,
} from './BinaryData_ClientSide_CW/conversions';
import { GetFileContentType, GetFileSize } from './BinaryDataClientActions/files';
import { CaptureAudio, CaptureImage, CaptureVideo } from './TheRecorder_Lib/capture';

/**
 * Mock factories are hoisted above the imports, so the function they hand out has to be created
 * through `vi.hoisted` to exist by then.
 */
const captureVideo = vi.hoisted(() => vi.fn());
// The factory offers `captureVideo` alone. The app's own recorder would find no
// `isSoundRecorderAvailable` here, so the recorder test puts a `TheRecorder` on the page.
vi.mock('#app/platform/phone/mediaCapture', () => ({ captureVideo }));

// Rounding does not move a size to the next unit: 1048575 bytes are 1023.999 KB and read as 1024
// KB, one byte more reads as 1 MB. 1152 / 1024 = 1.125 becomes 1.13, and -1 decimals count as 0,
// so 1.5 KB reads as 2 KB.
test.each([
  [0, 0, '0 Bytes'],
  [1, 0, '1 Bytes'],
  [1023, 0, '1023 Bytes'],
  [1024, 0, '1 KB'],
  [1536, 2, '1.5 KB'],
  [1152, 2, '1.13 KB'],
  [1024 ** 2 - 1, 2, '1024 KB'],
  [1024 ** 2, 2, '1 MB'],
  [1536, -1, '2 KB'],
])('%i bytes with %i decimals read as %s', (Bytes, NrDecimals, size) => {
  expect(BinarySizeFormat({ Bytes, NrDecimals })).toBe(size);
});

test('a text has one character for each byte', () => {
  // UTF-8 writes this letter as the two bytes C3 and A9, so the text gets two characters and not
  // the letter back.
  const bytes = new TextEncoder().encode('é');
  expect(BinaryDataToText(bytes)).toBe('\u00c3\u00a9');
  expect(TextToBinaryData('\u00c3\u00a9')).toEqual(bytes);
  expect(BinaryDataSize(TextToBinaryData(''))).toBe(0);
  // The euro sign is code 8364, above the 255 that `btoa` accepts.
  expect(() => TextToBinaryData('€')).toThrow();
});

test('an upload element tells about its chosen files', () => {
  document.body.innerHTML = '<div id="upload"><input type="file"></div><div id="other"><p></p></div>';
  const input = document.querySelector('input')!;
  expect(GetFileSize('upload')).toBe('[]');
  // An own property hides the input's `files` getter; a plain array will do, because the code only
  // spreads it.
  Object.defineProperty(input, 'files', {
    value: [new File(['abc'], 'a', { type: 'video/mp4' }), new File([], 'b')],
  });
  // A file without a type keeps its place as an empty text, so both lists match by position.
  expect([GetFileContentType('upload'), GetFileSize('upload')]).toEqual(['["video/mp4",""]', '[3,0]']);
  expect(() => GetFileSize('other')).toThrow();
});

test('the recorder of the page gets its options as texts, while it is available', () => {
  const _instance = { captureAudio: vi.fn(), captureImage: vi.fn(), destroy: vi.fn() };
  const TheRecorder = { _available: true, _instance };
  // `recorder()` looks at the global object on each call, which is why a stub set after the import
  // is still found.
  vi.stubGlobal('TheRecorder', TheRecorder);
  CaptureAudio();
  CaptureImage(3);
  TheRecorder._available = false;
  CaptureAudio();
  // Two calls were made but one arrived: the second met `_available` as false.
  expect(_instance.captureAudio.mock.calls).toEqual([[{ duration: '60', limit: '1' }]]);
  expect(_instance.captureImage.mock.calls).toEqual([[{ limit: '3' }]]);
});

test('a captured video is described as JSON, a cancel by its code', async () => {
  const wish = { Quality: 1, Limit: 1, Duration: 10 };
  captureVideo.mockResolvedValueOnce({
    code: '0',
    value: [{ name: 'a.mp4', uri: 'picked://1/a.mp4', type: 'video/mp4', size: 5 }],
  });
  const { Result, Files } = await CaptureVideo(wish);
  expect([Result, JSON.parse(Files)[0].localURL]).toEqual([true, 'picked://1/a.mp4']);
  expect(captureVideo).toHaveBeenCalledWith({ quality: 1, limit: 1, duration: 10 });
  // The missing `value` decides the outcome, and `code` is then passed on as `ErrorCode`.
  captureVideo.mockResolvedValueOnce({ code: 'cancelled', message: '' });
  expect(await CaptureVideo(wish)).toEqual({ Result: false, Files: '', ErrorCode: 'cancelled' });
});

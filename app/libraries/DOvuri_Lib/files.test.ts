// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import * as camera from '#app/platform/phone/camera';
import * as files from './files';

// Vitest lifts this above the imports, so the files module gets the mocked camera too. A mocked
// function returns undefined until a test prepares an answer.
vi.mock('#app/platform/phone/camera');
// Drops recorded calls and prepared answers that were not used, so that none reaches the next
// test.
afterEach(() => void vi.resetAllMocks());

// Without a point lastIndexOf gives -1, so the slice starts at 0 and keeps the whole name; a point
// at the end leaves nothing. An extension of 300 characters is cut to 255.
test.each([
  ['archief.tar.gz', 'gz'],
  ['.profiel', 'profiel'],
  ['einde.', ''],
  ['LEESMIJ', 'LEESMIJ'],
  ['IMG_1.JPG', 'JPG'],
  [`a.${'b'.repeat(300)}`, 'b'.repeat(255)],
])('the extension of %s', (name, extension) => {
  expect(files.Document_GetExtensionByFileName(name)).toBe(extension);
});

test('kilobytes count in thousands, megabytes by a rounded factor, readable sizes in steps of 1024', () => {
  // Truncation goes towards zero: -1500 gives -1, where rounding down would give -2.
  expect([999, 1999, -1500, 1024].map(files.Document_ConvertByteToKilobyte)).toEqual([0, 1, -1, 1]);
  // The factor is slightly too large, so 1,048,576 bytes come out just above 1. Multiplying whole
  // numbers first keeps the decimals exact: 1,000,000 × 95367432 with the point moved 14 places is
  // 0.95367432.
  expect([0, 1_000_000, 1_048_576, 1_500_000].map(files.Document_ConvertByteToMegabyte)).toEqual([
    0, 0.95367432, 1.00000000376832, 1.43051148,
  ]);
  expect([0, 909, 1536, 999_499, 1_250_000].map(files.Format_FileSize)).toEqual([
    '0 kB',
    '1 kB',
    '2 kB',
    '1 MB',
    '1,3 MB',
  ]);
});

test('a picture comes with its bytes; leaving without one is no failure', async () => {
  const content = new Blob([new Uint8Array([1, 2])]);
  const picked = { uri: '/data/v.mp4', name: 'v.mp4', type: 'video/mp4', size: 2, content };
  const cancelled = { code: 'cancelled', message: 'weg' } as const;
  // Each prepared answer serves one call, so the order of the calls below matters for a function
  // that is prepared twice.
  vi.mocked(camera.takePicture).mockResolvedValueOnce({ code: '0', message: '', value: picked });
  vi.mocked(camera.pickPicture).mockResolvedValueOnce(cancelled);
  vi.mocked(camera.pickVideo).mockResolvedValueOnce({ code: 'failed', message: 'Geen toegang.' });
  expect(await files.File_GetImageURI_New({ UseCamera: true })).toMatchObject({
    NoImageSelected: false,
    Result: true,
    Image: new Uint8Array([1, 2]),
  });
  // No wishes about quality or size were given, so the defaults must reach the camera.
  expect(camera.takePicture).toHaveBeenCalledWith({ quality: 60, width: 1920, height: 1920 });
  // The code of the cancelled answer has to survive the attempt to read the bytes, for only that
  // code makes `choice` report a success without a picture.
  expect(await files.File_GetImageURI_New({ UseCamera: false })).toMatchObject({
    NoImageSelected: true,
    Result: true,
    URI: '',
  });
  expect(await files.File_GetVideoURI()).toMatchObject({ Result: false, ErrorMessage: 'Geen toegang.' });
  vi.mocked(camera.pickVideo).mockResolvedValueOnce({ code: '0', message: '', value: picked });
  // The picked path starts with a slash and therefore gets the file scheme in front.
  expect((await files.File_GetVideoURI()).URI).toBe('file:///data/v.mp4');

  // The camera succeeds here but reading the bytes fails; that rejection must come back as a
  // refusal with its message, not as an exception.
  const gone = Object.assign(new Blob(), { arrayBuffer: () => Promise.reject(new Error('weg')) });
  vi.mocked(camera.pickPicture).mockResolvedValueOnce({
    code: '0',
    message: '',
    value: { ...picked, content: gone },
  });
  expect(await files.File_GetImageURI_New({ UseCamera: false })).toMatchObject({
    Result: false,
    ErrorMessage: 'weg',
  });
});

// The type that the browser reports goes first. Only when it is empty does the extension decide,
// and that is looked up exactly as written, so PAGES does not match pages.
test.each([
  ['rapport.pages', '', 'application/x-iwork-pages-sffpages'],
  ['rapport.PAGES', '', 'application/octet-stream'],
  ['rapport.pdf', 'application/pdf', 'application/pdf'],
])('the type of the chosen file %s', (Filename, type, expected) => {
  document.body.innerHTML = '<div id="keuze"><input type="file"></div>';
  const input = document.querySelector('input')!;
  // An input takes no plain array as its files, so the property is defined anew on this one
  // element.
  Object.defineProperty(input, 'files', { value: [new File(['x'], Filename, { type })] });
  expect(files.JS_GetMIMEByUploadWidgetId({ UploadId: 'keuze', Filename })).toBe(expected);
  expect(files.JS_GetMIMEByUploadWidgetId({ UploadId: 'weg', Filename })).toBe('application/octet-stream');
});

// The first content has 12 base64 characters, one of them padding: 12 × 3 / 4 - 1 = 8 bytes. The
// last address has no semicolon and so no content part, which gives a refusal with size 0.
test.each([
  ['data:image/png;base64,iVBORw0KGgo=', 'image/png', 8, true],
  ['data:text/plain;charset=utf-8;base64,aGk=', 'text/plain', 0, false],
  ['data:text/plain,hi', 'text/plain,hi', 0, false],
])('%s', (address, MimeType, SizeInBytes, Result) => {
  expect(files.JS_GetMIMETypeAndSize(address)).toMatchObject({ MimeType, SizeInBytes, Result });
});

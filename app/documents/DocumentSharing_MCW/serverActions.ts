import { FileEditStrRec, FileSharingStrRec, FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { boolean, list, outcome, serverModule, text } from '#app/platform';

const action = serverModule('DocumentSharing_MCW', 10);
const ofSection = { at: 'DocumentSharingFlow/WB_FilesSectionItem' };

/** Every file that is shared with the user, and those of them that the user marked. */
export const GetFiles = action(
  'GetFiles',
  'I0Gl2uyTqJ_d2M5OjrGWiQ',
  {},
  { Files: list(FileStrRec), FavoriteFiles: list(FileStrRec) },
  { at: 'DocumentSharingFlow/WB_FilesSectionList', kind: 'DataAction' },
);

/** Whether files open in the phone's own browser. */
export const GetDownloadUsingBrowserFlag = action(
  'GetDownloadUsingBrowserFlag',
  '9II7j88QW55CPnWv1a6cvg',
  {},
  { GetDownloadUsingBrowserFlag: boolean },
  ofSection,
);

/** An address that opens the file for some minutes; "" when there is no such file for this user. */
export const File_GetURL = action(
  'File_GetURL',
  'RdfruewwbM3ZT53gbCABlg',
  { GUID: text },
  { URL: text },
  ofSection,
);

export const File_GetByGUID = action(
  'File_GetByGUID',
  'n99iT38uOo1KhjeCE4ACFw',
  { GUID: text },
  { FileEditStr: FileEditStrRec, FileSharingList: list(FileSharingStrRec) },
  ofSection,
);

export const Wrapper_SetFavourite = action(
  'Wrapper_SetFavourite',
  'Kl169rVtcXVtsi0av0l-xg',
  { FileGUID: text, IsFavourite: boolean },
  outcome,
  ofSection,
);

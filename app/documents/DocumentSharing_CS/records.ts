// Files that the company shares with its staff.
import {
  boolean,
  integer,
  list,
  longInteger,
  type RecordOf,
  record,
  staticListRec,
  text,
} from '#app/platform';

/** A file as the phone lists it. */
export const FileStrRec = record('FileStrRec', {
  FileGUID: text,
  FileName_Display: text,
  /** In bytes. */
  FileSize: integer,
  IsFavourite: boolean,
  IsVisible: boolean,
  Description_SharedWith: text,
  /** Ends in the file's own name, and so tells its kind. */
  FileURL: text,
  FileTypeId: integer,
});
export type FileStrRec = RecordOf<typeof FileStrRec>;

/** A file as the server keeps it. */
export const FileEditStrRec = record('FileEditStrRec', {
  FileGUID: text,
  FileName_Display: text,
  FileName_Original: text,
  Extension: text,
  MimeType: text,
  FileSize: integer,
  IsVisible: boolean,
  FileSharingOptionId: integer,
  /** The stores, channels or roles that it is shared with. */
  Id_List: list(longInteger),
});
export type FileEditStrRec = RecordOf<typeof FileEditStrRec>;

export const FileSharingStrRec = record('FileSharingStrRec', {});

export const FileTypeRec = staticListRec('FileTypeRec', { Description: text });
export const FileSharingOptionRec = staticListRec('FileSharingOptionRec');

/** Choices of whom a file is shared with. */
export const ChannelSelectionStrRec = record('ChannelSelectionStrRec', {
  ChannelId: longInteger,
  ChannelName: text,
  IsSelected: boolean,
});
export const ShareSelectionStrRec = record('ShareSelectionStrRec', {
  EntityId: longInteger,
  EntityName: text,
  FileSharingOptionId: integer,
  IsSelected: boolean,
});

export const DocumentCleaningEntityRec = record('DocumentCleaningEntityRec', {
  Id: longInteger,
  EntityId: longInteger,
});

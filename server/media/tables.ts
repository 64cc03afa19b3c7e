import {
  boolean,
  dateTime,
  integer,
  type RecordOf,
  record,
  reference,
  staticList,
  text,
} from '#app/platform';
import { table } from '../core/database';

/** An asset that a phone made to upload a video into. It goes after a day, when the video is long encoded. */
export const UploadAsset = table(
  'MediaUploadAsset',
  record('UploadAsset', {
    Name: text,
    UserId: reference,
    Description: text,
    /** Unguessable; it stands in the address for the upload. */
    Container: text,
    /** The stored file; "" until it has come. */
    FileId: text,
    CreatedOn: dateTime,
  }),
  { key: ['Name'], indexes: [['Container'], ['CreatedOn']] },
);

export const VideoState = staticList({ waiting: {}, playable: {}, broken: {} });

const VideoRec = record('Video', {
  /** Name of the asset that the player asks for. */
  Name: text,
  UserId: reference,
  FileName: text,
  /** The uploaded file from which it is made. */
  FileId: text,
  /** No browser can play that file as it is. */
  NeedsConversion: boolean,
  StateId: integer,
  /** The folder of its stream; unguessable. */
  Folder: text,
  /** It belongs to a message or a post; without one it goes after a day. */
  IsUsed: boolean,
  CreatedOn: dateTime,
});
export type Video = RecordOf<typeof VideoRec>;
export const Video = table('MediaVideo', VideoRec, {
  key: ['Name'],
  indexes: [['Folder'], ['UserId', 'FileName']],
});

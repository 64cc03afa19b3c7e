// How people are shown to their colleagues: name, small photo and departments.
import { LocalUserRec } from '#app/chat/Chatting_MCS/records';
import { CONST_GetSuffixFormatInactiveUser } from '#app/chat/Chatting_MCS/texts';
import { queryOver } from '../core/database';
import { smallCopy } from '../core/images';
import { Department, User, UserPhoto, UserStore } from './tables';

export interface Person extends LocalUserRec {
  IsActive: boolean;
}
export type People = Map<number, Person>;

/** Photos go along with every row that names somebody, so small copies go out, which are made once. */
const smallPhotos = new Map<number, Promise<Uint8Array | undefined>>();

type Listener = (userId: number) => Promise<void>;
const listeners: Listener[] = [];
/** For a feature of which phones keep copies that show people. */
export const whenPersonChanges = (listener: Listener) => void listeners.push(listener);

/** Call it when somebody's name or photo has changed, or who is still active. */
export async function personChanged(userId: number) {
  smallPhotos.delete(userId);
  for (const listener of listeners) await listener(userId);
}

async function photosOf(userIds: number[]) {
  const missing = userIds.filter((id) => !smallPhotos.has(id));
  for (const { UserId, Content } of await UserPhoto.rows((q) => q.where('UserId', 'in', missing)))
    smallPhotos.set(
      UserId,
      // nobody's own work: colleagues wait for it. What is no picture stays behind
      smallCopy(0, Content, 160).catch(() => undefined),
    );
  return new Map(await Promise.all(userIds.map(async (id) => [id, await smallPhotos.get(id)] as const)));
}

export async function peopleBy(ids: Iterable<number>): Promise<People> {
  const wanted = [...new Set(ids)];
  if (wanted.length === 0) return new Map();
  const users = await User.rows((q) => q.where('Id', 'in', wanted));
  const photos = await photosOf(wanted);
  const departments = await queryOver({ UserStore, Department })
    .selectFrom('UserStore')
    .innerJoin('Department', 'Department.Id', 'UserStore.DepartmentId')
    .where('UserStore.UserId', 'in', wanted)
    .select(['UserStore.UserId', 'Department.Name'])
    .distinct()
    .orderBy('Department.Name')
    .execute();
  return new Map(
    users.map(({ Id, Name, Is_Active }) => [
      Id,
      {
        ...LocalUserRec({
          Id,
          Name: Is_Active ? Name : Name + CONST_GetSuffixFormatInactiveUser(),
          BinaryData: photos.get(Id),
          MimeType: photos.get(Id) && 'image/jpeg',
          DepartmentChannels: departments
            .filter(({ UserId }) => UserId === Id)
            .map((department) => department.Name)
            .join(', '),
        }),
        IsActive: Is_Active,
      },
    ]),
  );
}

/** Somebody who is no longer known still needs a name in old messages. */
export const nameIn = (people: People, userId: number): string => people.get(userId)?.Name ?? 'Oud-collega';

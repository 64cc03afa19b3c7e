// How the chat shows people.
import { LocalUserRec } from '#app/chat/Chatting_MCS/records';
import { CONST_GetSuffixFormatInactiveUser } from '#app/chat/Chatting_MCS/texts';
import { queryOver } from '../core/database';
import { Department, User, UserPhoto, UserStore } from '../users/tables';

/**
 * Looks up users by id and gives each one's name, photo and departments in the form that the
 * chat's records use. peopleBy gathers these with one query per table and returns a map, from
 * which nameIn takes a single name. Inactive people stay in the map with a suffix to their name;
 * ids without a user are simply absent, and nameIn covers that.
 */
export interface Person extends LocalUserRec {
  IsActive: boolean;
}
export type People = Map<number, Person>;

export async function peopleBy(ids: Iterable<number>): Promise<People> {
  const wanted = [...new Set(ids)];
  if (wanted.length === 0) return new Map();
  const users = await User.rows((q) => q.where('Id', 'in', wanted));
  const photos = new Map(
    (await UserPhoto.rows((q) => q.where('UserId', 'in', wanted))).map((photo) => [photo.UserId, photo]),
  );
  // Somebody may have the same department in several stores; `distinct` lists it once, and the
  // order makes the joined text alphabetical.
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
          BinaryData: photos.get(Id)?.Content,
          MimeType: photos.get(Id)?.MimeType,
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

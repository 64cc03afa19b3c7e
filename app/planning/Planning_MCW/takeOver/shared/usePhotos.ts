import { onBeforeUnmount } from 'vue';
import type { ShiftRequestStrRec } from '../../records';

/** The address of an applicant's photo. The server sends it with the first row only, and all rows share it. */
export function usePhotos(): (request: ShiftRequestStrRec) => string {
  const addresses = new Map<number, string>();
  onBeforeUnmount(() => {
    for (const address of addresses.values()) URL.revokeObjectURL(address);
  });
  return ({ CreatedBy, UserAvatar }) => {
    if (UserAvatar.length > 0 && !addresses.has(CreatedBy))
      addresses.set(CreatedBy, URL.createObjectURL(new Blob([UserAvatar.slice()])));
    return addresses.get(CreatedBy) ?? '';
  };
}

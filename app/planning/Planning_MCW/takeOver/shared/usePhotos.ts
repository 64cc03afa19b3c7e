import { onBeforeUnmount } from 'vue';
import type { ShiftRequestStrRec } from '../../records';

/** The address of an applicant's photo. The server sends it with the first row only, and all rows share it. */
export function usePhotos(): (request: ShiftRequestStrRec) => string {
  const addresses = new Map<string, string>();
  onBeforeUnmount(() => {
    for (const address of addresses.values()) URL.revokeObjectURL(address);
  });
  return ({ UserName, UserAvatar }) => {
    if (UserAvatar.length > 0 && !addresses.has(UserName))
      addresses.set(UserName, URL.createObjectURL(new Blob([UserAvatar.slice()])));
    return addresses.get(UserName) ?? '';
  };
}

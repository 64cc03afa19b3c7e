/*
 * Shows the avatar and name of the user from the local table.
 */
import { defineComponent } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';

/** Who is signed in. */
export const UserInfo = defineComponent({
  name: 'UserInfo',
  setup(props) {
    useBlock(props);
    const GetLocalUser = useSource(LocalUser_KOVARec(), () => LocalUser_KOVA.firstOrEmpty());
    // The data is read inside the render function, so the empty record gives way to the real name
    // and picture once the row has been read.
    return () => {
      const { Name, BinaryDataAvatar } = GetLocalUser.data;
      return (
        <div class="user-info">
          <Avatar Name={Name} Image={BinaryDataAvatar} />
          <span>{Name}</span>
        </div>
      );
    };
  },
});

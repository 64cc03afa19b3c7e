/*
 * Shows the name of the store in session, either as bare text or as a button that raises
 * ChangeStoreClick to the host. Both shared variables are read inside the render function, at each
 * render.
 */
import { defineComponent } from 'vue';
import { event, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { Format_StoreNameWithoutPrefix } from '#app/users/UserManagement_CS/storeName';
import { variables } from '../variables';

/** The name of the store in session; a button for those who have another one. */
export const HeaderUserStore = defineComponent({
  name: 'HeaderUserStore',
  props: { ChangeStoreClick: event() },
  setup(props) {
    const { raise } = useBlock(props);
    return () => {
      const name = Format_StoreNameWithoutPrefix(variables.SelectedStoreName);
      // A count of 0 or 1 leaves nothing to choose, so no button.
      if (variables.TotalUserStores <= 1) return name;
      return (
        <button
          type="button"
          class="header-store"
          aria-haspopup="dialog"
          onClick={() => raise(props.ChangeStoreClick)}
        >
          <span>{name}</span>
          <Icon name="expand_more" size={22} />
        </button>
      );
    };
  },
});

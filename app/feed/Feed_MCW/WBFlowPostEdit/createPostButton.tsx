// What the two buttons that open the editor have in common.
import { defineComponent } from 'vue';
import { LocalUserStoreFeedFeatures } from '#app/feed/Feed_MCS/tables';
import { WB_IconCircle_WithoutLink } from '#app/libraries/DOvuri_Pat/WB_IconCircle_WithoutLink';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { boolean, integer, startingAt } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { useBusy } from '#app/platform/blocks/busy';
import { Icon } from '#app/platform/blocks/Icon';
import { joined } from '#app/platform/store/store';
import { LocalUserStore } from '#app/users/UserManagement_CS/tables';
import { JSRoles_CheckKOVARoles } from '#app/users/Velaro_UserManagement_MCS/roles';
import type { LocalUserStoreFeedFeaturesLocalUserStoreRecord } from '../records';

/** Anybody with a role in the app writes posts. */
export const CheckCanEditPost = (): boolean => Object.values(JSRoles_CheckKOVARoles()).includes(true);

type StoreInSession = LocalUserStoreFeedFeaturesLocalUserStoreRecord;
/**
 * The inner join gives a row only if the store in session also has a features record; without one
 * the list is empty. At most one row comes back, which is why the button reads just the first.
 */
const storeInSession = (): Promise<StoreInSession[]> =>
  joined({ LocalUserStoreFeedFeatures, LocalUserStore }, (db) =>
    db
      .selectFrom('LocalUserStoreFeedFeatures')
      .innerJoin('LocalUserStore', 'LocalUserStore.StoreId', 'LocalUserStoreFeedFeatures.StoreId')
      .where('LocalUserStore.IsInSession', '=', true)
      .limit(1),
  );

/**
 * Builds a button under the given name; isOffered is the caller's own rule for showing it. That
 * rule must cope with undefined, which it gets before the query has answered and when no store
 * matches.
 */
export const createPostButton = (name: string, isOffered: (store?: StoreInSession) => boolean) =>
  defineComponent({
    name,
    props: {
      ...inputs({
        CanCreatePost: startingAt(boolean, true),
        IsOnline: startingAt(boolean, true),
        /** Rises when the store's features may have changed. */
        Refresh: integer,
      }),
      CreatePost: event(),
    },
    setup(props) {
      // Any change of parameters reads the features again, not only a higher Refresh. The arrow
      // function matters: GetStore is declared on the next line, and naming GetStore.refresh
      // directly would read it too early and throw.
      const { raise } = useBlock(props, { OnParametersChanged: (): unknown => GetStore.refresh() });
      const GetStore = useSource([], storeInSession);
      // the host first asks for a draft, which a slow line makes the user wait for
      const { isBusy, run } = useBusy(() => raise(props.CreatePost));
      // All three conditions must hold, or nothing is drawn. Being offline does not hide the
      // button but disables it.
      return () =>
        props.CanCreatePost &&
        CheckCanEditPost() &&
        isOffered(GetStore.data[0]) && (
          <button
            type="button"
            class="header-button"
            aria-label="Nieuw bericht"
            disabled={!props.IsOnline}
            onClick={run}
          >
            <WB_IconCircle_WithoutLink IsOnline={props.IsOnline}>
              {{
                // The ring replaces the pencil for as long as the host's handler for CreatePost is
                // running.
                icon: () =>
                  isBusy.value ? <WB_Loading_DualRIng class="ring-small" /> : <Icon name="edit" />,
              }}
            </WB_IconCircle_WithoutLink>
          </button>
        );
    },
  });

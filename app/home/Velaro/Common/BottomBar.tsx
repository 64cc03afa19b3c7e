/*
 * Draws the tab bar with a badge per tab and hides two tabs from some users. The roles are read
 * once at the start and decide which tabs remain. Badge counts come from the local
 * LocalMenuCounter table: they are read again after a changed parameter, once the counter sync is
 * done, and whenever timesWritten changes. The fetched rows are copied into a reactive map by menu
 * item, from which the badges are drawn.
 */
import { defineComponent, reactive, ref, watch } from 'vue';
import { TabIcon, type TabIconName } from '#app/art/TabIcon';
import { Badge } from '#app/look/Badge';
import { integer, text } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { loadAhead, navigateTo, Transition } from '#app/platform/screens/navigation';
import { JSRoles_CheckKOVARoles } from '#app/users/Velaro_UserManagement_MCS/roles';
import { Sync_ConversationCounter, timesWritten } from '../background/counters';
import { MenuItem_GetClass } from '../constants';
import { Client_SetStoreVariables } from '../entry/stores';
import { MenuItem } from '../staticLists';
import { LocalMenuCounter } from '../tables';
import { variables } from '../variables';

/**
 * The order here is the order on screen and also the order in which loadTabs fetches the screens.
 */
const tabs: {
  item: number;
  icon: TabIconName;
  screen: string;
  /** Hidden from a user whose only role is ICT communication. */
  notForICT?: boolean;
}[] = [
  { item: MenuItem.feed, icon: 'news', screen: '/Velaro/FeedList' },
  { item: MenuItem.conversations, icon: 'chat', screen: '/Velaro/ConversationList', notForICT: true },
  { item: MenuItem.planning, icon: 'planning', screen: '/Velaro/PlanningOverview', notForICT: true },
  { item: MenuItem.documents, icon: 'documents', screen: '/Velaro/DocumentSharingList' },
  { item: MenuItem.settings, icon: 'settings', screen: '/Velaro/Settings' },
];

/** Once a tab stands, so that no tap on another waits for its files. */
async function loadTabs() {
  // Waits for each screen before asking for the next, so the files are not all requested at once.
  for (const { screen } of tabs) await loadAhead(screen);
}

/**
 * The text type with two functions replaced: reading turns the value into a string, and comparing
 * uses ===, so 1 and "1" count as different.
 */
const textOrNumber = { ...text, read: String, equal: (a: unknown, b: unknown) => a === b };

/** The tabs of the app. A host that changes `Refresh` has the badges read again. */
export const BottomBar = defineComponent({
  name: 'BottomBar',
  props: inputs({ ActiveItem: integer, Refresh: textOrNumber }),
  setup(props) {
    // These hooks use HasOnlyICTRole and GetLocalMenuCounters, which are declared further down, so
    // they must not run before setup has passed those lines.
    const { own, later } = useBlock(props, {
      OnInitialize() {
        const { IsICT, IsManager, IsAdmin, IsEmployee } = JSRoles_CheckKOVARoles();
        HasOnlyICTRole.value = IsICT && !(IsManager && IsAdmin && IsEmployee);
        hasNoOtherRole = !IsManager && !IsAdmin && !IsEmployee;
      },
      OnReady: (): unknown => later(loadTabs, 1000),
      // The sync is awaited first, so that the read that follows finds the counters as the sync
      // left them.
      async OnParametersChanged() {
        await Sync_ConversationCounter();
        await GetLocalMenuCounters.refresh();
      },
    });
    /** Also true with one or two of the other roles: the bar leaves items out only without any. */
    const HasOnlyICTRole = ref(false);
    // Not reactive by itself. Hiding tabs also needs HasOnlyICTRole to turn true, and that change
    // causes the redraw, which comes after both are set. ICT with the manager role keeps all five
    // tabs; ICT alone keeps three.
    let hasNoOtherRole = false;
    const counters = reactive<Record<number, number>>({});
    const GetLocalMenuCounters = useSource([], readCounters, {
      after: OnAfterFetch_GetLocalMenuCounters,
    });
    watch(timesWritten, () => GetLocalMenuCounters.refresh());

    /** The store in session first, so that five rows are enough. */
    async function readCounters() {
      await Client_SetStoreVariables();
      return LocalMenuCounter.rows((q) => q.where('StoreId', '=', variables.SelectedStoreID).limit(5));
    }
    function OnAfterFetch_GetLocalMenuCounters() {
      // An item without a row is set to 0, so a count that has gone does not linger. A single
      // conversations row with Counter 4 gives 4, 0 and 0. The news and documents tabs get no
      // count here.
      for (const item of [MenuItem.conversations, MenuItem.planning, MenuItem.settings]) {
        counters[item] =
          GetLocalMenuCounters.data.find(({ MenuItemId }) => MenuItemId === item)?.Counter ?? 0;
      }
    }

    return () => (
      <nav class="bottom-bar" aria-label="Onderdelen">
        {tabs
          .filter((tab) => !(tab.notForICT && HasOnlyICTRole.value && hasNoOtherRole))
          .map(({ item, icon, screen }) => (
            <button
              type="button"
              key={item}
              class={[
                'bottom-bar-item',
                MenuItem_GetClass({ MenuItemId_Selected: own.ActiveItem, MenuItemId_Current: item }),
              ]}
              aria-current={own.ActiveItem === item ? 'page' : undefined}
              onClick={() => navigateTo(screen, {}, { transition: Transition.none, frameFirst: true })}
            >
              <span class="bottom-bar-icon">
                <TabIcon name={icon} isActive={own.ActiveItem === item} />
                <Badge count={counters[item] ?? 0} isRed />
              </span>
              <span>{MenuItem.row(item)?.Label}</span>
            </button>
          ))}
      </nav>
    );
  },
});

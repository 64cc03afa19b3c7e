import { defineComponent, ref } from 'vue';
import type { NotificationStrRec } from '#app/libraries/DOvuri_Lib/records';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { planningModuleTypes } from '#app/planning/Planning_MCW/moduleTypes';
import { event, places, useBlock } from '#app/platform/blocks/blocks';
import { readAgain } from '#app/platform/blocks/readAgain';
import { BottomBar } from '../Common/BottomBar';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';
import { MenuItem } from '../staticLists';

/** The frame of every planning screen. Its arrow or cross and the phone's Back key do the same. */
export const PlanningScreen = defineComponent({
  name: 'PlanningScreen',
  props: {
    /** Without one there is no header. */
    title: { type: String, default: '' },
    /** "Stap 1 van 2" */
    step: { type: String, default: '' },
    /** A cross in place of the arrow. */
    closes: Boolean,
    /** The tab's first screen, which has neither. */
    isTab: Boolean,
    hasBar: Boolean,
    Back: event(),
  },
  slots: places<'default' | 'headerRight' | 'footer'>(),
  setup(props, { slots }) {
    const { raise } = useBlock(props);
    const RefreshBottomBar = ref(0);
    function refreshBottomBar() {
      RefreshBottomBar.value += 1;
    }
    function Handler_Firebase({ ModuleId }: NotificationStrRec) {
      if (planningModuleTypes.includes(ModuleId)) readAgain();
      refreshBottomBar();
    }
    const Handler_BackButtonPress = () => raise(props.Back);

    const headerLeft = () => (
      <MenuIcon
        IsSymbolACross={props.closes}
        BackButtonHasDifferentBehavior
        BackButton={Handler_BackButtonPress}
      />
    );
    const header = () => (
      <HeaderFullLayout>
        {{
          ...(!props.isTab && { headerLeft }),
          title: () => props.title,
          headerRight: () =>
            props.step ? <span class="header-text">{props.step}</span> : slots.headerRight?.(),
        }}
      </HeaderFullLayout>
    );
    const bottom = () => (
      <>
        {slots.footer && <div class="footer">{slots.footer()}</div>}
        {props.hasBar && <BottomBar ActiveItem={MenuItem.planning} Refresh={RefreshBottomBar.value} />}
      </>
    );
    return () => (
      <Layout
        AddKeyboardHeightWhenKeyboardOpen={!!slots.footer}
        FirebaseNewNotification={Handler_Firebase}
        OnSyncComplete={refreshBottomBar}
        BackButtonPressed={Handler_BackButtonPress}
      >
        {{ header: () => props.title && header(), content: () => slots.default?.(), bottom }}
      </Layout>
    );
  },
});

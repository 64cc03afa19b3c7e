import type { FunctionalComponent } from 'vue';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { HeaderFullLayout } from '../Common/headers';
import { Layout } from '../Common/Layout';

/** It takes the page's place in the history, so that going back further does not open the page again. */
export const backTo = (screen: string) =>
  navigateTo(`/Velaro/${screen}`, {}, { transition: Transition.slideFromLeft, replace: true });

/** A page under the settings. Its arrow and the Back key lead to the screen `above` it. */
export const SettingPage: FunctionalComponent<{ title: string; above?: string }> = (
  { title, above = 'Settings' },
  { slots },
) => (
  <Layout BackButtonPressed={() => backTo(above)} AddKeyboardHeightWhenKeyboardOpen>
    {{
      header: () => (
        <HeaderFullLayout>
          {{
            headerLeft: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={() => backTo(above)} />,
            title: () => title,
          }}
        </HeaderFullLayout>
      ),
      content: slots.default,
    }}
  </Layout>
);
SettingPage.props = ['title', 'above'];

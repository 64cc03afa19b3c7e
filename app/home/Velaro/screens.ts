// The screens of the app. One that is not built yet is not here, and then no bar, push or address leads to it.
import { addScreens } from '#app/platform/navigation';

const common = (name: string, load: () => Promise<unknown>) => screen('Common', name, load);

function screen(flow: string, name: string, load: () => Promise<unknown>) {
  addScreens({
    address: `/Velaro/${name}`,
    flow,
    load: async () => ((await load()) as Record<string, never>)[name],
  });
}

common('Splash_Custom', () => import('./Common/Splash_Custom'));
common('LoginAzure', () => import('./Common/LoginAzure'));
common('InvalidPermissions', () => import('./Common/InvalidPermissions'));
common('ConsentPage', () => import('./Common/ConsentPage'));
common('OnboardingSteps', () => import('./Common/OnboardingSteps'));
common('SelectStore', () => import('./Common/SelectStore'));
common('PasswordResetAzure', () => import('./Common/PasswordResetAzure'));
screen('UpdateFlow', 'CheckUpdate', () => import('./UpdateFlow/CheckUpdate'));
screen('UpdateFlow', 'Update', () => import('./UpdateFlow/Update'));
screen('Internal', 'AppVariables', () => import('./Internal/AppVariables'));
screen(
  'DocumentSharingFlow',
  'DocumentSharingList',
  () => import('./DocumentSharingFlow/DocumentSharingList'),
);
// PushNotificationBroker joins them together with PostDetail, to which it leads
if (!import.meta.env.VITE_PHONE) screen('Internal', 'Gallery', () => import('#app/gallery/Gallery'));

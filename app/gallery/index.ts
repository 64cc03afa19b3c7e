// A page for developers with every shared block in all its states. The phone build leaves it out.
import { addScreens } from '#app/platform/navigation';

if (!import.meta.env.VITE_PHONE) {
  addScreens({
    address: '/Velaro/Gallery',
    flow: 'Gallery',
    load: async () => (await import('./Gallery')).Gallery,
  });
}

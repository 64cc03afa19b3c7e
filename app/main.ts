// The start of the app: the store opens while the first screen loads.
import '#app/look/index.css';
import '#app/look/theme';
import '#app/libraries/DOvuri_Lib/DOM_Functions';
import { createApp } from 'vue';
import '#app/home/Velaro/entry/start';
import { App } from '#app/platform/screens/App';
import { router } from '#app/platform/screens/navigation';
import { showStartError } from '#app/platform/screens/startError';
import { unhandled } from '#app/platform/screens/unhandled';
import { keepFiles } from '#app/platform/screens/upgrade';
import { isFirstVisit } from '#app/platform/store/firstVisit';
import { openStore } from '#app/platform/store/openStore';
import { store } from '#app/platform/store/store';
import { DroppedAnswer } from '#app/platform/untilLogout';

const app = createApp(App);
app.config.errorHandler = unhandled;
// Promises that nobody awaits do not reach Vue's error handler, so they are passed on to the same
// function here.
window.addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof DroppedAnswer) event.preventDefault(); // its user has signed out: no fault
  void unhandled(event.reason);
});
app.use(router);
/**
 * A failure is sorted by its text: "TypeError: Failed to fetch" counts as Resources, and one
 * without any of the three words as DataModel. The catch makes the promise fulfil unless
 * `showStartError` itself fails.
 */
const opening = () =>
  openStore().catch((error) =>
    showStartError(/fetch|wasm|stopped/i.test(String(error)) ? 'Resources' : 'DataModel', error),
  );
// On a first visit the steps go one after another, and the store waits for `store.asked`; later
// visits keep the files and open the store side by side.
void isFirstVisit().then(async (isFirst) => {
  if (!isFirst) return Promise.all([keepFiles(), opening()]);
  await store.asked;
  await opening();
  await keepFiles();
});
// A first route that fails to load is told as Resources. The last catch gets what goes wrong in
// mounting, which the second argument of `then` does not see.
router
  .isReady()
  .then(
    () => app.mount('#app'),
    (error) => showStartError('Resources', error),
  )
  .catch((error) => showStartError('Generic', error));

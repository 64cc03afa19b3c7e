// The pages of the settings on somebody's phone, over a line that fails.
import '../core/testingPage';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { startTestServer } from '../core/testing';
import { makeDemoSettings } from '../libraries/demo';
import { demoUsers, makeDemoUsers } from '../users/demo';
import '../features';
import { publicPhoneNumberOf } from './privacy';

const server = startTestServer();
afterAll(server.close);
beforeAll(async () => {
  await makeDemoSettings();
  await makeDemoUsers();
});

const { sanne, jamila } = demoUsers;
/**
 * The imports run inside the callback given to `server.person`, so the app's modules are loaded
 * for that person. Their exports are merged into the single `app` that the tests use.
 */
const phoneOf = (userId: number) =>
  server.person(userId, async () => ({
    ...(await import('#app/platform/blocks/testing')),
    ...(await import('#app/platform/calls/session')),
    ...(await import('#app/settings/Velaro_UserManagement_MCW/doNotDisturb/WB_DoNotDisturb')),
    ...(await import('#app/settings/Velaro_UserManagement_MCW/profile/WB_UserProfile')),
    ...(await import('#app/settings/Velaro_UserManagement_MCW/serverActions')),
    ...(await import('#app/users/Velaro_UserManagement_MCS/currentUser')),
    ...(await import('#app/users/Velaro_UserManagement_MCS/doNotDisturb')),
  }));

test('a choice about the phone number whose answer got lost is looked up once the line is back', async () => {
  const { app, unsteady } = await phoneOf(sanne);
  // Starts from a hidden number, so the later click has something to turn on and the server's
  // state shows whether it arrived.
  await app.Wrapper_PhoneNumberVisability_Update(false);
  await app.SyncUserData();
  const { place, find, end } = app.showBlock(app.WB_UserProfile, { inputs: { IsOnline: true } });
  onTestFinished(end);
  // The page changes after answers come in, so each text is waited for instead of read at once.
  const reads = (text: string) => vi.waitFor(() => expect(place.textContent).toContain(text));
  await reads('Alleen jij ziet je nummer');

  // Requests get through and answers don't: the server saves the choice while the phone can't know
  // that.
  unsteady(async (_path, what) => what === 'request');
  // Only `setTimeout` is faked, so the wait before the look-up can be skipped while the clock
  // stays real.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  find<HTMLInputElement>('.switch')!.click();
  await reads('Nog niet zeker of je keuze is opgeslagen');
  // The number was hidden before the click, so a number here proves that the server did save the
  // choice whose answer was lost.
  expect(await publicPhoneNumberOf(sanne)).not.toBe('');
  // Everything passes again. Moving the timers on by five seconds then brings the look-up, without
  // another click.
  unsteady(async () => true);
  vi.advanceTimersByTime(5000);
  await reads('Je collega’s zien je nummer');
  expect(find<HTMLInputElement>('.switch')!.checked).toBe(true);

  // the phone's next user made no choice
  unsteady(async (_path, what) => what === 'request');
  // Leaves a second choice in doubt, this time to see what becomes of it when the session goes.
  find<HTMLInputElement>('.switch')!.click();
  await reads('Nog niet zeker of je keuze is opgeslagen');
  app.forgetSession();
  await vi.waitFor(() => expect(place.textContent).not.toContain('Nog niet zeker'));
});

test('do not disturb lasts as long as was chosen', async () => {
  const { app } = await phoneOf(jamila);
  // Fetches the feature codes before the block is shown.
  await app.Sync_DoNotDisturbFeatureCodes();
  const saved = vi.fn();
  const { place, end } = app.showBlock(app.WB_DoNotDisturb, { inputs: { IsOnline: true, Saved: saved } });
  onTestFinished(end);
  // The order matters: first the row with the duration, then the button that saves it. Each is
  // looked up just before its click, so a redraw after the first does no harm.
  for (const name of ['4 uur', 'Niet storen aanzetten'])
    [...place.querySelectorAll<HTMLElement>('.row, .footer button')]
      .find((one) => one.textContent?.includes(name))!
      .click();
  await vi.waitFor(() => expect(saved).toHaveBeenCalled());
  // Read back from the server, so this checks what was stored and not what the page believes.
  const { FromDateTimeUTC, ToDateTimeUTC } = (await app.GetAllFeatureSetting({ ApplicationId: '' }))
    .UserFeatureSetting_ALL;
  // Can be exact, since `snooze` works out the end from the same start it stores.
  expect(Date.parse(ToDateTimeUTC) - Date.parse(FromDateTimeUTC)).toBe(4 * 3_600_000);
});

// @vitest-environment happy-dom
import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import { CommunicationFailure } from '#app/platform';
import { showBlock } from '#app/platform/blocks/testing';
import { useTransport } from '#app/platform/calls/serverCall';
import { readSession } from '#app/platform/calls/session';
import { messageShown } from '#app/platform/screens/messages';
import { openMemory } from '#app/platform/store/engine/engine';
import { store } from '#app/platform/store/store';
import { LocalUser_KOVARec } from '#app/users/Velaro_UserManagement_MCS/records';
import { LocalUser_KOVA } from '#app/users/Velaro_UserManagement_MCS/tables';
import { WB_AlertsAndNotDisturb_Settings } from './alerts/WB_AlertsAndNotDisturb_Settings';
import { WB_PrivacyConfigurations_Settings } from './privacy/WB_PrivacyConfigurations_Settings';
import { WB_UserProfile } from './profile/WB_UserProfile';
import { inOrder } from './savedSwitch';

/**
 * Both 'taken' and 'slow' store the position, the latter after a pause. 'refused' and 'lost on the
 * way there' leave it as it was. 'lost on the way back' stores it, but the app gets a failure
 * instead of the answer.
 */
type Fate = 'taken' | 'slow' | 'refused' | 'lost on the way there' | 'lost on the way back';
/** The one position that this server holds, and what becomes of the coming changes. */
let stored = true;
/**
 * Used up from the front, one for each change that arrives. With none left, a change is simply
 * taken.
 */
let fates: Fate[] = [];
/**
 * Counts the changes that the server is done with, the refused and lost ones included.
 */
let ended = 0;
const pause = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

beforeAll(async () => {
  store.connect((await openMemory()).engine.run);
  useTransport(async (_method, path, body = '{}') => {
    const { inputs } = JSON.parse(body);
    const answer = (outputs: object) => ({ status: 200, text: JSON.stringify({ outputs }) });
    // One body serves every read; each block picks its own fields from it. IsNotToBeDisturbed is
    // the reverse of the position, since that switch is on when the feature is not muted.
    if (!path.includes('ActionWrapper_'))
      return answer({
        UserId: 1,
        LocalUser_KOVA: { Id: 1, IsPhoneNumberPublic: stored },
        UserPrivacySettings: [{ PrivacyConfigUserId: 3, Title: 'Leesbevestigingen', IsEnabled: stored }],
        UserFeatureSetting_ALL: { UserId: 1 },
        UserFeatureSetting_Planning: { UserId: 1, IsNotToBeDisturbed: !stored },
      });
    const fate = fates.shift();
    if (fate === 'slow') await pause(20);
    ended += 1;
    if (fate === 'refused') return answer({ Result: false, ErrorMessage: 'Dat mag niet.' });
    // Privacy and phone number send the position as an input. The feature calls do not, so there
    // the name tells: FeatureUnMute gives true, FeaturePermanentMute false. An input of false is
    // kept, as ?? passes over null and undefined alone.
    if (fate !== 'lost on the way there')
      stored = inputs.IsEnabled ?? inputs.IsPhoneNumberVisible ?? path.endsWith('UnMute');
    // Comes after the storing, so that a change lost on the way back has taken effect.
    if (fate?.startsWith('lost')) throw new CommunicationFailure('time-out');
    return answer({});
  });
  await readSession();
});

let shown: ReturnType<typeof showBlock>;
afterEach(() => shown.end());

async function open(block: Parameters<typeof showBlock>[0], name: string, inputs = {}) {
  stored = true;
  await LocalUser_KOVA.replaceAll([LocalUser_KOVARec({ Id: 1, IsPhoneNumberPublic: true })]);
  shown = showBlock(block, { inputs: { IsOnline: true, ...inputs } });
  const selector = `[aria-label="${name}"]`;
  // A switch starts as off until its first fetch; a tap before that would ask for the wrong
  // position.
  await vi.waitFor(() => expect(shown.find(`${selector}:not([disabled])`)).toMatchObject({ checked: true }));
  return { tap: () => shown.tap(selector), isOn: () => shown.find<HTMLInputElement>(selector)!.checked };
}

describe.each([
  ['Planning', WB_AlertsAndNotDisturb_Settings],
  ['Leesbevestigingen', WB_PrivacyConfigurations_Settings],
  ['Telefoonnummer zichtbaar', WB_UserProfile],
])('%s ends where the server holds it', (name, block) => {
  // Every case starts from on. With 'slow' and 'refused' the first tap stores off, the second asks
  // for on and is refused, so both sides end at off.
  test.each<[Fate[], boolean]>([
    [['taken'], false],
    [['refused'], true],
    [['lost on the way there'], true],
    [['lost on the way back'], false],
    [['slow', 'taken'], true],
    [['slow', 'refused'], false],
    [['slow', 'lost on the way back'], true],
  ])('after quick taps that are %j', async (coming, position) => {
    const { tap, isOn } = await open(block, name);
    fates = [...coming];
    ended = 0;
    // Waits for the tap and not for its saving, so the second tap falls while the slow first
    // change is still under way.
    for (const _ of coming) await tap();
    await vi.waitFor(() => expect(ended).toBe(coming.length));
    // The count rises before the answer reaches the switch. Work put in the same queue gets its
    // turn after the changes, so they have ended for the app as well.
    await inOrder(() => pause(0));
    await vi.waitFor(() => expect([isOn(), stored]).toEqual([position, position]));
  });
});

test('do not disturb opens its page at once, also while another setting hangs, and is off until that has saved', async () => {
  const Event_DNDToggled = vi.fn();
  const { tap } = await open(WB_AlertsAndNotDisturb_Settings, 'Planning', { Event_DNDToggled });
  let letGo = () => {};
  // Holds the queue of the settings until letGo is called; the change of Planning has to wait
  // behind it.
  void inOrder(() => new Promise<void>((done) => (letGo = done)));
  await tap();
  await shown.tap('[aria-label="Niet storen"]');
  expect(Event_DNDToggled).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(shown.find('[aria-label="Niet storen"]')).toMatchObject({ checked: false }));
  // The queue is shared by the whole module, so leaving it held would block the changes of later
  // tests.
  letGo();
});

test('without a network the phone number stays as it was, and the user is told', async () => {
  const { tap, isOn } = await open(WB_UserProfile, 'Telefoonnummer zichtbaar', { IsOnline: false });
  await tap();
  await vi.waitFor(() =>
    expect(messageShown()).toBe('Je kan je geen wijzigigen toepassen als je offline bent'),
  );
  await vi.waitFor(() => expect([isOn(), stored]).toEqual([true, true]));
});

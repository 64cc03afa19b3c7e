// What users keep to themselves: their read marks and their phone number.
import {
  GetPrivacySettings,
  Wrapper_PrivacyConfigUser_ChangeSetting,
} from '#app/settings/Velaro_UserManagement_MCW/serverActions';
import { PrivacyConfigUserRec } from '#app/users/PrivacyConfigurations_CS/records';
import { Refusal, serve, signedIn } from '../core/actions';
import { table, transaction, type Within } from '../core/database';
import { User } from '../users/tables';

/**
 * The index has the same two columns, in the same order, as the search in `choiceOf`.
 */
const PrivacyConfigUser = table('PrivacyConfigUser', PrivacyConfigUserRec, {
  numbered: true,
  indexes: [['UserId', 'PrivacyConfigTypeCode']],
});

/**
 * The code is stored in each user's row, so changing it here would cut users off from the choices
 * they made. `DefaultValue` holds for whoever has no row.
 */
const readMarks = {
  PrivacyConfigTypeCode: '1ON1MESSAGESTATUS',
  Title: 'Leesbevestigingen',
  Description:
    'Laat in een gesprek met één collega zien dat je een bericht hebt gelezen. Staat dit uit, dan zie je het ook niet van de ander. In groepen staat het altijd aan.',
  DefaultValue: true,
};
/**
 * Both what the settings page lists and what may be changed come from this list; a code missing
 * here is refused.
 */
const configurations = [readMarks];

/**
 * Pass `within` when the answer decides a write in the same transaction, as `choose` does.
 */
const choiceOf = (userId: number, code: string, within?: Within) =>
  PrivacyConfigUser.first(
    (q) => q.where('UserId', '=', userId).where('PrivacyConfigTypeCode', '=', code),
    within,
  );

/** Whether this user wants read marks in one-to-one chats. */
export const showsReadMarks = async (userId: number, within?: Within): Promise<boolean> =>
  (await choiceOf(userId, readMarks.PrivacyConfigTypeCode, within))?.IsEnabled ?? readMarks.DefaultValue;
/**
 * Names no identifier, so the ownership check in `choose` is passed over; the caller answers for
 * `userId`.
 */
export const setReadMarks = (userId: number, isOn: boolean) =>
  choose(userId, readMarks.PrivacyConfigTypeCode, isOn);

/**
 * Gets the transaction of the change, so what a listener writes is saved together with the choice.
 */
type Listener = (userId: number, within: Within) => Promise<void>;
/**
 * Kept in memory, so listeners have to register again each time the server starts.
 */
const listeners: Listener[] = [];
/** For the chat, which has kept read marks from phones meanwhile. */
export const whenReadMarksReturn = (listener: Listener) => void listeners.push(listener);

/** As colleagues get it: empty while it is hidden. */
export async function publicPhoneNumberOf(userId: number): Promise<string> {
  // An unknown user, one who isn't active and one who hides the number all give the same empty
  // text, so a caller can't tell them apart.
  const user = await User.first((q) => q.where('Id', '=', userId));
  return user?.Is_Active && user.IsPhoneNumberPublic ? user.PhoneNumber : '';
}

/** Answers the identifier of the user's one choice for this configuration; a phone that names one names that. */
const choose = (UserId: number, PrivacyConfigTypeCode: string, IsEnabled: boolean, namedId = 0) =>
  transaction(async (within) => {
    // Without a row `Id` is 0 and `wasEnabled` undefined; the lines below use that 0 as "no choice
    // yet".
    const { Id = 0, IsEnabled: wasEnabled } = (await choiceOf(UserId, PrivacyConfigTypeCode, within)) ?? {};
    // A phone that names 0 skips this. Naming 7 is refused when the user's own row is 12, and also
    // when there is no row at all.
    if (namedId && namedId !== Id) throw new Refusal('Deze instelling is niet van jou.');
    // A first choice calls no listeners: read marks are on by default, so turning them on here
    // changes nothing for the chat.
    if (!Id) return PrivacyConfigUser.create({ Id, UserId, PrivacyConfigTypeCode, IsEnabled }, within);
    await PrivacyConfigUser.update({ IsEnabled }, { Id }, within);
    // Only a real change from off to on counts; saving "on" twice doesn't call the listeners
    // again. They run one after another, and one that fails undoes the change too.
    if (PrivacyConfigTypeCode === readMarks.PrivacyConfigTypeCode && IsEnabled && !wasEnabled)
      for (const listener of listeners) await listener(UserId, within);
    return Id;
  });

serve(GetPrivacySettings, signedIn, async (_, { userId }) => ({
  UserPrivacySettings: await Promise.all(
    configurations.map(async (configuration) => {
      // An identifier of 0 means that no choice is stored. `DefaultValue` goes along in the
      // answer, so the receiver can tell what holds then.
      const { Id = 0, IsEnabled = false } =
        (await choiceOf(userId, configuration.PrivacyConfigTypeCode)) ?? {};
      return { ...configuration, PrivacyConfigUserId: Id, IsEnabled };
    }),
  ),
}));

serve(Wrapper_PrivacyConfigUser_ChangeSetting, signedIn, async (asked, { userId }) => {
  const { PrivacyConfigTypeCode: code, IsEnabled, PrivacyConfigUserId } = asked;
  // Has to come before `choose`, which would store a row for whatever code it is given.
  if (!configurations.some((one) => one.PrivacyConfigTypeCode === code))
    throw new Refusal('Deze instelling bestaat niet.');
  return { PrivacyConfigUserId_Out: await choose(userId, code, IsEnabled, PrivacyConfigUserId) };
});

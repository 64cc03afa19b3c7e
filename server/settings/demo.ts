/*
 * Gives one demo user a break with a handwritten message by calling `snooze`, so the same checks
 * apply as for real users.
 */
import { OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { featureCodes } from '../core/doNotDisturb';
import { demoUsers } from '../users/demo';
import { snooze } from './alerts';

export async function makeDemoChoices() {
  await snooze(demoUsers.lotte, featureCodes.ALL_FeatureCode, '2W', {
    MessageTypeId: OutOfOfficeMessageType.manual,
    ManualText: 'Op de woonbeurs. Haast? Vraag het Naomi.',
  });
}

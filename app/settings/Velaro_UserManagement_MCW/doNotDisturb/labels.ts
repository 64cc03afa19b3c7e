/*
 * Turns do-not-disturb and out-of-office settings into text to show.
 */
import { isNullDateTime } from '#app/platform';
import type { UserFeatureSettingRec } from '#app/users/DoNotDisturb_CS/records';
import { OutOfOfficeMessageType } from '#app/users/OutofOffice_CS/staticLists';
import { OutOfOfficeMessageType_GetLabelById } from '../serverActions';

/**
 * Says that do not disturb is on only if the flag is set and there is an end time; with the flag
 * set but a null end time, it gives the plain name.
 */
export function Format_DoNotDisturb_Label({
  IsNotToBeDisturbed,
  ToDateTimeUTC,
}: Pick<UserFeatureSettingRec, 'IsNotToBeDisturbed' | 'FromDateTimeUTC' | 'ToDateTimeUTC'>): string {
  return IsNotToBeDisturbed && !isNullDateTime(ToDateTimeUTC) ? 'Niet storen staat aan' : 'Niet storen';
}

/** What colleagues read. */
export const Format_OutOfOffice_Label = async (MessageTypeId: number, ManualText: string): Promise<string> =>
  MessageTypeId === OutOfOfficeMessageType.manual
    ? ManualText
    : (await OutOfOfficeMessageType_GetLabelById({ MessageTypeId })).Label;

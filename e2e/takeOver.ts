// What the roads and measures about taking over a shift do again and again.
import type { Page } from 'playwright-core';
import { ShiftRequestRec } from '#app/planning/Planning_MCS/records';
import * as steps from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import { Availability_GetShiftRequestById } from '#app/planning/Planning_MCW/takeOver/serverActions';
import { ask } from './people';
import { openTab, press, screenOf, segment } from './screen';

export async function toPlanning(page: Page) {
  await openTab(page, 'Planning');
  await screenOf(page, 'Planning');
}

/** From any screen with the bottom bar to one of the planning's lists, and to one of its tabs. */
export async function toList(page: Page, entry: string, tab?: string) {
  await toPlanning(page);
  await press(page, entry);
  await screenOf(page, entry);
  if (tab) await segment(page, new RegExp(`^${tab}`)).click();
}

/** Sets a scene: a request for a shift on this day that has gone to these colleagues. Answers its next steps. */
export async function askToTakeOver(applicant: Page, date: string, colleagues: number[]) {
  const shift = { StartDateTime: `${date}T09:00:00.000Z`, EndDateTime: `${date}T15:00:00.000Z` };
  const { ShiftRequestId } = await ask(applicant, steps.WrapperClient_ShiftRequestStep1, {
    ShiftRequestRec: ShiftRequestRec(shift),
  });
  const request = { ShiftRequestId, ShiftRequestId_Input: ShiftRequestId };
  const ShiftRequestUserCreateList = colleagues.map((UserId) => ({ UserId, IsUserInShiftRequest: true }));
  await ask(applicant, steps.Wrapper_ShiftRequestUserStep2, { ...request, ShiftRequestUserCreateList });
  await ask(applicant, steps.WrapperClient_ShiftRequestSentToColleagues, request);
  return {
    async acceptBy(colleague: Page) {
      const asked = await ask(colleague, Availability_GetShiftRequestById, request);
      await ask(colleague, steps.Wrapper_ShiftTakeOverRequestUpdateShiftRequestUser, {
        ShiftRequestUserid: asked.ShiftTakeoverRequestStrDetailsStr.ShiftRequestUserId,
        ShiftRequestUserStatusId: ShiftRequestUserStatus.accepted,
      });
    },
    sendTo: (UserId_Manager: number) =>
      ask(applicant, steps.Wrapper_ShiftRequestSentToManager, { ...request, UserId_Manager }),
  };
}

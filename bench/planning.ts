// The overview, a roster week and the own lists, on a server of its own that holds 50,000 requests of each kind.
import type { Page } from 'playwright-core';
import { Sync_PlanningCounters } from '#app/planning/Planning_MCS/serverActions';
import { LeaveRequestStatus, RequestType } from '#app/planning/Planning_MCS/staticLists';
import * as availability from '#app/planning/Planning_MCW/availability/serverActions';
import { GetLeaveRows, GetLeaveTotals } from '#app/planning/Planning_MCW/leave/serverActions';
import { publishRoster } from '#server/planning/rosters';
import { Availability, LeaveRequest } from '#server/planning/tables';
import { demoDepartments, demoStores, demoUsers } from '#server/users/demo';
import { comeIn } from '../e2e/people';
import { openTab, settled } from '../e2e/screen';
import { type Bench, measure } from './harness';
import { median, slowDown, timeToSight } from './inSight';
import { slowestAnswer, withOwnServer } from './ownServer';

const StoreId = demoStores.utrecht;
const hoursFromNow = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
/**
 * Eight hours long, and a negative number starts in the past.
 */
const spanAt = (hours: number) => ({
  StartDateTime: hoursFromNow(hours),
  EndDateTime: hoursFromNow(hours + 8),
});

/**
 * Runs while the server is up but before a page opens. The requests start an hour apart, from
 * 5,000 hours ahead to 44,999 hours back, so there are both coming and past ones. 500 are Sanne's,
 * and the others are spread over the user numbers 101 to 199.
 */
async function fill() {
  // one in a hundred is Sanne's
  const requests = Array.from({ length: 50_000 }, (_, i) => ({
    StoreId,
    UserId: i % 100 ? 100 + (i % 100) : demoUsers.sanne,
    RequestTypeId: RequestType.partOfDay,
    ...spanAt(5000 - i),
  }));
  const { accepted: LeaveRequestStatusId } = LeaveRequestStatus;
  await LeaveRequest.createOrUpdateAll(
    requests.map((one) => LeaveRequest.rec({ ...one, LeaveRequestStatusId })),
  );
  // The same people and hours as the leave requests, so both tables are equally full.
  await Availability.createOrUpdateAll(requests.map((one) => Availability.rec(one)));
  const people = Object.values(demoUsers);
  const line = { DepartmentId: demoDepartments.wonen, BreakMinutes: 30, Description: '' };
  // The people take turns, and each shift starts half an hour after the one before.
  const shifts = Array.from({ length: 300 }, (_, i) => ({
    ...line,
    UserId: people[i % people.length],
    ...spanAt(i / 2),
  }));
  // The week number has to stay the same as in the name 'Rooster Week 30', which a measure below
  // taps.
  await publishRoster({ userId: 0 }, { StoreId, Year: 2099, WeekNumber: 30 }, shifts);
}

/**
 * Hands over a page that is signed in as Sanne and stands on the planning tab. It is not slowed
 * yet; a measure does that itself where it wants it.
 */
const withFullPlanning = (bench: Bench, take: (page: Page) => Promise<number>) =>
  withOwnServer(fill, async (address) => {
    const page = await bench.phone();
    await page.goto(address);
    await comeIn(page, 'Sanne');
    await openTab(page, 'Planning');
    return take(page);
  });

/**
 * Looks only in the active screen, so that a button of the same name elsewhere is not tapped.
 */
const tap = (page: Page, name: string | RegExp) =>
  page.locator('.active-screen').getByRole('button', { name }).first().click();

measure('the tab’s tap to the planning with its counts, page slowed', '200 ms', (bench) =>
  withFullPlanning(bench, async (page) => {
    await slowDown(page);
    const times: number[] = [];
    for (let run = 0; run < 5; run++) {
      // Leaves the tab first, so that each run opens the planning again. The clock starts only at
      // the tap back.
      await openTab(page, 'Documenten');
      // The badge holds a count, so the time runs until the counts are there and not just the
      // rows.
      times.push(await timeToSight(page, () => tap(page, /Planning$/), { selector: '.row-badge .badge' }));
    }
    return median(times);
  }),
);

measure('a roster week of 300 lines opens, page slowed', '300 ms', (bench) =>
  withFullPlanning(bench, async (page) => {
    await tap(page, /^Roosters/);
    await slowDown(page);
    const times: number[] = [];
    for (let run = 0; run < 5; run++) {
      // The list of rosters has to be there and at rest before the tap, in the first run as well
      // as after each way back.
      await page.locator('.active-screen .current-week').waitFor();
      await settled(page);
      times.push(
        await timeToSight(page, () => tap(page, 'Rooster Week 30'), {
          selector: '.roster-own .row:first-child .row-title',
        }),
      );
      // Brings the list back, which the next run waits for at its start.
      await tap(page, 'Terug');
    }
    return median(times);
  }),
);

/**
 * Takes in whatever the availability module exports, so an action that is added there is measured
 * too. `slowestAnswer` needs an `endpoint` and a `version` on each.
 */
const listsAndCounts = [GetLeaveRows, GetLeaveTotals, ...Object.values(availability), Sync_PlanningCounters];
/**
 * Every action is asked twice, once for the archive and once for the rest, with at most 20
 * records.
 */
const tabs = [false, true].map((IsArchive) => ({ StoreId, IsArchive, MaxRecords: 20 }));

// Only the server's work counts here, so the page is not slowed. It lends its cookies and address
// to the requests.
measure('the slowest list or count of 50,000 leave requests and availabilities', '20 ms', (bench) =>
  withFullPlanning(bench, (page) => slowestAnswer(page, listsAndCounts, tabs)),
);

// Taking over a shift on a server of its own that holds 50,000 requests.
import type { Page } from 'playwright-core';
import { Counter_GetTotalShiftRequest } from '#app/planning/Planning_MCS/requestActions';
import { ShiftRequestStatus, ShiftRequestUserStatus } from '#app/planning/Planning_MCS/staticLists';
import * as actions from '#app/planning/Planning_MCW/takeOver/serverActions';
import { ShiftRequest, ShiftRequestUser } from '#server/planning/tables';
import { demoStores, demoUsers } from '#server/users/demo';
import { comeIn } from '../e2e/people';
import { toList } from '../e2e/takeOver';
import { type Bench, measure } from './harness';
import { median, slowDown, timeToSight } from './inSight';
import { slowestAnswer, withOwnServer } from './ownServer';

const { sanne, daan, peter, emre, naomi, jamila } = demoUsers;
const { sentToColleagues, sentToManager, accepted, rejected } = ShiftRequestStatus;
const answers = ShiftRequestUserStatus;
const StoreId = demoStores.utrecht;

/** Of every hundred requests one stands in each of Jamila's lists; the rest is other people's, in the same store. */
function requestNumber(i: number) {
  // i % 100 picks the kind: 0 to 5 are Jamila's, the other 94 find nothing here. Over 50,000
  // requests each kind comes 500 times. Of the 500 she made herself 10 are open, such as 5 and
  // 5005, while 105 is accepted.
  const kinds = [
    { status: sentToColleagues, answer: answers.pending },
    { status: accepted, answer: answers.accepted },
    { status: rejected, answer: answers.rejected },
    { status: sentToManager, UserId_Manager: jamila },
    { status: accepted, UserId_Manager: jamila },
    { status: i % 5000 < 100 ? sentToColleagues : accepted, CreatedBy: jamila },
  ];
  // The defaults make the requests of others: accepted, without an answer from her. What is left
  // in people are only the fields that name Jamila.
  const { status = accepted, answer = 0, ...people } = kinds[i % 100] ?? {};
  const isOpen = status === sentToColleagues || status === sentToManager;
  // Open requests lie ahead and closed ones behind, a day plus ten minutes per number: request 0
  // starts 24 hours from now, the rejected request 102 started 41 hours ago.
  const start = Date.now() + (isOpen ? 1 : -1) * (86_400_000 + i * 600_000);
  // people has to come last: its CreatedBy replaces the colleague picked per hundred, who is Sanne
  // for 0 to 99 and Daan for 100 to 199.
  const request = ShiftRequest.rec({
    Id: 1000 + i,
    StoreId,
    StartDateTime: new Date(start).toISOString(),
    EndDateTime: new Date(start + 8 * 3_600_000).toISOString(),
    ShiftRequestStatusId: status,
    CreatedBy: [sanne, daan, peter, emre, naomi][Math.floor(i / 100) % 5],
    ...people,
  });
  // Two people are asked for each request. Number 0 gets user 100 and Jamila; number 6, without an
  // answer, gets users 106 and 206, both as accepted.
  const asked = [100 + (i % 97), answer ? jamila : 200 + (i % 89)].map((UserId) =>
    ShiftRequestUser.rec({
      ShiftRequestId: request.Id,
      UserId,
      ShiftRequestUserStatusId: answer || answers.accepted,
    }),
  );
  return { request, asked };
}

async function fill() {
  // Requests and the people asked are made in one pass, so that their numbers match: 50,000
  // requests give 100,000 rows of people.
  const made = Array.from({ length: 50_000 }, (_, i) => requestNumber(i));
  await ShiftRequest.createOrUpdateAll(made.map(({ request }) => request));
  await ShiftRequestUser.createOrUpdateAll(made.flatMap(({ asked }) => asked));
}

/**
 * Hands take a page on which Jamila is in and her list is open, at the address of the filled
 * server instead of the bench's own.
 */
const withFullServer = (bench: Bench, take: (page: Page) => Promise<number>) =>
  withOwnServer(fill, async (address) => {
    const page = await bench.phone();
    await page.goto(address);
    await comeIn(page, 'Jamila');
    await toList(page, 'Verzoeken van collega’s');
    return take(page);
  });

for (const tab of ['Inbox', 'Beschikbaar'])
  measure(`a key in the search of 500 requests (${tab}), page slowed`, '150 ms', (bench) =>
    withFullServer(bench, async (page) => {
      await page.locator('.segment', { hasText: new RegExp(`^${tab}`) }).click();
      await page.locator('.request-row').first().waitFor();
      await page.getByRole('searchbox').fill('a'); // nearly everybody; "aa" is Daan alone
      // Only the keys are measured, so the way to the list runs at full speed.
      await slowDown(page);
      const timeToRows = (key: string, text: string) =>
        timeToSight(page, () => page.keyboard.press(key), { selector: '.request-row:first-child', text });
      // A second "a" puts Daan on top and Backspace brings Sanne back. The awaited first row
      // differs from the one in sight, so a wait can't end on old rows; eight rounds give 16
      // times.
      const times: number[] = [];
      for (let run = 0; run < 8; run++)
        times.push(await timeToRows('a', 'Daan'), await timeToRows('Backspace', 'Sanne'));
      return median(times);
    }),
  );

const listsAndCounts = [
  actions.Inbox_GetTotals,
  actions.Inbox_GetRows,
  actions.Available_GetPendingShiftRequests,
  actions.Available_GetShiftRequests,
  actions.NotAvailable_GetRows,
  actions.MyRequests_GetTotals,
  actions.MyRequests_GetMyShiftRequests,
  actions.MyRequests_GetSentToColleagues,
  actions.Manager_GetTotals,
  actions.ToHandle_GetRows,
  actions.Handled_GetShiftRequests,
  Counter_GetTotalShiftRequest,
];

const firstPage = { StoreId, MaxRecords: 20 };
/**
 * The second wish asks the same calls with a keyword and the archive.
 */
const wishes = [firstPage, { ...firstPage, SearchKeyword: 'an', IsArchive: true }];

measure('the slowest take-over list or count of 50,000 requests', '20 ms', (bench) =>
  withFullServer(bench, (page) => slowestAnswer(page, listsAndCounts, wishes)),
);

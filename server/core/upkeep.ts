// Work that the passing of time brings: done at every start and every hour.
import type { DateTime } from '#app/platform';

type Work = () => Promise<unknown>;
const works: Work[] = [];
export const everyHour = (work: Work) => void works.push(work);

export const doHourlyWork = () => Promise.all(works.map((work) => work()));

export const hoursAgo = (hours: number): DateTime => new Date(Date.now() - hours * 3_600_000).toISOString();

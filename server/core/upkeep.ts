// Work that the passing of time brings: done at every start and every hour.
type Work = () => Promise<unknown>;
const works: Work[] = [];
export const everyHour = (work: Work) => void works.push(work);

export const doHourlyWork = () => Promise.all(works.map((work) => work()));

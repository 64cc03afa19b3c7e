/*
 * Times the same requests before and after `traceRequests` and returns the milliseconds that were
 * added. Nothing here turns tracing off again, so both exported functions need a page in which it
 * is not on yet.
 */
import { MemoryleakWorkaroundEnabled } from '#app/home/Velaro/serverActions';
import { traceRequests } from '#app/monitoring/VO_KT_ElasticAPM/tracing';

/**
 * Aborted at once, so no answer is waited for and only the work in the caller's own turn is timed.
 */
function request() {
  const made = new XMLHttpRequest();
  made.open('GET', '/screenservices/nothing');
  made.send();
  made.abort();
}

/** Milliseconds that a request takes its caller: the middle one of several rounds. */
async function perRequest(): Promise<number> {
  const rounds: number[] = [];
  for (let round = 0; round < 31; round++) {
    const since = performance.now();
    for (let done = 0; done < 10; done++) request();
    rounds.push((performance.now() - since) / 10);
    await new Promise((next) => setTimeout(next, 50));
  }
  // Index 15 is the middle of 31 sorted rounds, so a few slow ones do not move it.
  return rounds.sort((a, b) => a - b)[15];
}

export async function addedToRequest() {
  const before = await perRequest();
  traceRequests({ ServiceName: 'Velaro', ServiceVersion: '1' });
  return (await perRequest()) - before;
}

/** Milliseconds until twelve calls that leave together are all answered: the middle one of several rounds. */
async function twelveCalls(): Promise<number> {
  const rounds: number[] = [];
  for (let round = 0; round < 3; round++) {
    const since = performance.now();
    await Promise.all(Array.from({ length: 12 }, () => MemoryleakWorkaroundEnabled({})));
    rounds.push(performance.now() - since);
  }
  return rounds.sort((a, b) => a - b)[1];
}

export async function addedToTwelveCalls() {
  const before = await twelveCalls();
  traceRequests({ ServiceName: 'Velaro', ServiceVersion: '1' });
  const added = (await twelveCalls()) - before;
  // Without a request of the monitoring itself the difference would say nothing and look like a
  // good figure, so the measure fails instead.
  if (!performance.getEntriesByType('resource').some(({ name }) => name.includes('StartTransaction')))
    throw new Error('monitoring was not on');
  return added;
}

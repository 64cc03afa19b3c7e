// For tests: a line on which the requests and answers of several phones overtake each other, by chance.
import type { ChatPhone } from './testing';

/** The same row of numbers for the same seed. */
export function chance(seed: number) {
  let state = seed;
  /** From 0 up to the number. */
  function random(below: number): number {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return Math.floor((((t ^ (t >>> 14)) >>> 0) / 4294967296) * below);
  }
  return { random, oneOf: <T>(list: readonly T[]): T => list[random(list.length)] };
}
export type Chance = ReturnType<typeof chance>;

interface Traffic {
  steps: number;
  /** Of a hundred requests and answers. */
  loses: number;
  /** Something that a user or a phone begins. */
  step(): Promise<unknown>;
  /** Hands the phones the pushes that arrive now. */
  receive(): Promise<unknown>[];
}

/** Ends when all that was begun has ended; the line is steady again then. */
export async function muchAtOnce(
  phones: ChatPhone[],
  { random }: Chance,
  { steps, loses, step, receive }: Traffic,
) {
  const travelling: ((arrives: boolean) => void)[] = [];
  const running = new Set<Promise<unknown>>();
  const failures: unknown[] = [];
  const begin = (work: Promise<unknown>) => {
    running.add(work);
    work.catch((error) => failures.push(error)).finally(() => running.delete(work));
  };
  /** Lets everything run on until only travellers are left to wait for. */
  async function settle() {
    for (let quiet = 0, before = -1; quiet < 5; quiet = travelling.length === before ? quiet + 1 : 0) {
      before = travelling.length;
      await new Promise((done) => setImmediate(done));
    }
  }

  for (const phone of phones) phone.unsteady(() => new Promise((arrive) => travelling.push(arrive)));
  while (steps > 0 || running.size + travelling.length > 0) {
    if (steps > 0 && (travelling.length === 0 || random(5) === 0)) {
      steps--;
      begin(step());
    } else if (travelling.length > 0) {
      const [arrive] = travelling.splice(random(travelling.length), 1);
      arrive(random(100) >= loses);
    }
    await settle();
    receive().forEach(begin);
    await settle();
  }
  for (const phone of phones) phone.unsteady(async () => true);
  if (failures.length) throw failures[0];
}

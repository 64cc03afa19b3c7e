/*
 * Loads the server's features beside the app's action modules, then checks that each action found
 * there has an answer registered.
 */
import { expect, test } from 'vitest';
import type { ServerAction } from '#app/platform/calls/serverActions';
import { servedAt } from './core/actions';
import './features';

const modules = import.meta.glob<object>('../app/**/*Actions.ts', { eager: true });

test('every action that the app declares is answered', () => {
  const exported = Object.values(modules).flatMap<object>(Object.values);
  // some stand together in an object
  const declared = [...exported, ...exported.flatMap<object>(Object.values)].filter(
    (one): one is ServerAction => typeof one === 'function' && 'endpoint' in one,
  );
  // Without this floor, a glob that matches nothing would let the next check pass on an empty
  // list.
  expect(declared.length).toBeGreaterThan(150);
  expect(declared.map(({ endpoint }) => endpoint).filter((endpoint) => !servedAt(endpoint))).toEqual([]);
});

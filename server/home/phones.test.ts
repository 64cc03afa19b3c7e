import { afterAll, beforeAll, expect, test } from 'vitest';
import { DoLogout } from '#app/home/Velaro/serverActions';
import { callerOf } from '../core/sessions';
import { startTestServer } from '../core/testing';
import '../features';
import { demoUsers, makeDemoUsers } from '../users/demo';

const server = startTestServer();
beforeAll(makeDemoUsers);
afterAll(server.close);

const url = `/${DoLogout.endpoint}`;

test.each([
  ['https://localhost', true],
  ['capacitor://localhost', true],
  ['https://elsewhere.test', false],
  ['http://localhost', false],
])('a page of %s may call: %s', async (origin, may) => {
  const asked = await server.http.inject({
    ...{ method: 'OPTIONS', url },
    headers: { origin, 'access-control-request-headers': 'x-velaro' },
  });
  let cookie = '';
  await (await callerOf(undefined, (token) => (cookie = `velaro=${token}`))).signIn(demoUsers.sanne);
  const called = await server.http.inject({
    ...{ method: 'POST', url, payload: { version: DoLogout.version, inputs: {} } },
    headers: { origin, cookie, 'x-velaro': '1' },
  });
  const allowed = may ? origin : undefined;
  expect(asked.headers['access-control-allow-origin']).toBe(allowed);
  expect(called.headers['access-control-allow-origin']).toBe(allowed);
  expect(called.headers['clear-site-data']).toBe('"cache"');
  expect(called.cookies[0]).toMatchObject(may ? { sameSite: 'None', secure: true } : { sameSite: 'Lax' });
});

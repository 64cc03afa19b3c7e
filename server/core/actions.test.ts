import { afterAll, beforeAll, expect, test } from 'vitest';
import { boolean, integer, type Role, record, startingAt, text } from '#app/platform';
import { serverModule } from '#app/platform/serverActions';
import { anyone, Refusal, serve, signedIn, withRole } from './actions';
import { table } from './database';
import { askRoles } from './sessions';
import { startTestServer } from './testing';

const admin: Role = { roleName: 'Admin', identity: 'lib*admin', exception: 'Lib.NotAdmin' };
const action = serverModule('Test');
const answerOf = { Result: startingAt(boolean, true), ErrorMessage: text, Total: integer };
const Add = action('Add', 'v1', { A: integer, B: integer }, answerOf);
const Erase = action('Erase', 'v1', {}, answerOf);
const Open = action('Open', 'v1', {}, { Answer: text });
const Sum = table('Sum', record('Sum', { Id: integer, Total: integer }), { numbered: true });

const server = startTestServer();
beforeAll(() => {
  askRoles(async (userId) => (userId === 1 ? [] : userId === 2 ? [admin.identity] : undefined));
  serve(Add, signedIn, async ({ A, B }) => {
    if (A < 0) throw new Refusal('Dat is te weinig.');
    await Sum.create({ Id: 0, Total: A + B });
    return { Total: A + B };
  });
  serve(Erase, withRole(admin), async () => ({ Total: await Sum.count() }));
  serve(Open, anyone, ({}, caller) => ({ Answer: `user ${caller.userId}` }));
});
afterAll(server.close);

const phone = (userId: number) =>
  server.person(userId, async () => {
    const { callServer } = await import('#app/platform/serverCall');
    return {
      call: (name: string, inputs: object, version = 'v1') =>
        callServer(`screenservices/Test/Action${name}`, { version, inputs }),
    };
  });

test('an action answers its declared outputs and a refusal its text', async () => {
  const { app } = await phone(1);
  expect(await app.call('Add', { A: 2, B: 3 })).toEqual({ Result: true, ErrorMessage: '', Total: 5 });
  expect(await app.call('Add', { A: -1 })).toEqual({
    Result: false,
    ErrorMessage: 'Dat is te weinig.',
    Total: 0,
  });
});

test.each([
  ['wrong type', 1, 'Add', { A: 'twee' }, 'v1', { code: 'malformed' }],
  ['unknown action', 1, 'Steal', {}, 'v1', { code: 'unknown-action' }],
  ['old version', 1, 'Add', {}, 'v0', { code: 'old-version' }],
  ['nobody signed in', 0, 'Add', {}, 'v1', { code: 'not-signed-in' }],
  ['user who may no longer sign in', 3, 'Add', {}, 'v1', { code: 'not-signed-in' }],
  ['missing role', 1, 'Erase', {}, 'v1', { exception: 'Lib.NotAdmin', message: 'Admin role required' }],
])('%s is refused by kind and writes nothing', async (_case, userId, name, inputs, version, failure) => {
  const before = await Sum.count();
  const { app } = await phone(userId);
  await expect(app.call(name, inputs, version)).rejects.toMatchObject(failure);
  expect(await Sum.count()).toBe(before);
});

test('a form of another site is refused', async () => {
  const reply = await server.http.inject({
    method: 'POST',
    url: '/screenservices/Test/ActionOpen',
    payload: {},
  });
  expect(reply.statusCode).toBe(403);
});

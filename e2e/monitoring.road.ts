/*
 * Starts a receiver in the place of a monitoring server, builds the app with a monitoring key and
 * serves that build next to the harness's usual server. Sanne then works in the monitored app
 * while the road polls what the receiver got. The steps build on one another: the first needs the
 * receiver to be up, and the last closes it to show that the app does not depend on it.
 */
import assert from 'node:assert/strict';
import { startReceiver } from '#server/monitoring/testing';
import { ensureBuild } from '../tools/setup.mjs';
import { road } from './harness';
import { seeNews, signIn } from './people';
import { startServer } from './server';

const into = '.scratch/monitored';

/** The app as a deployment with a monitoring server has it: the key comes with the build. */
async function startMonitored(APM_SERVER_URL: string) {
  // Has to be set before the build, as Vite puts VITE_ variables into the scripts it makes.
  process.env.VITE_MONITORING_KEY = 'aB3#$&%*=@'.repeat(10);
  const { ok, output } = await ensureBuild({ into });
  assert(ok, output);
  return startServer({ APM_SERVER_URL, BUILD_DIR: into });
}

road(
  'Monitoring sees Sanne at work, and she never sees monitoring',
  async ({ phone, step, expectError, address }) => {
    const receiver = await startReceiver();
    const server = await startMonitored(receiver.address);
    const arrives = async (type: string) => {
      const deadline = Date.now() + 15_000;
      // Looks every 50 ms for at most 15 seconds, since the page sends its reports in its own
      // time.
      while (!receiver.transactions().some((one) => one.type === type)) {
        assert(Date.now() < deadline, `no ${type} arrives`);
        await new Promise((done) => setTimeout(done, 50));
      }
    };
    try {
      const sanne = await phone('Sanne');
      await step('her page load and her requests arrive, without what addresses carry', async () => {
        await sanne.goto(`${server.address}/?secret=1`);
        await arrives('page-load');
        await signIn(sanne, 'Sanne');
        await sanne.getByRole('button', { name: 'Bilthoven' }).waitFor();
        await arrives('xhr_server');
        const sent = receiver.requests.map(({ text }) => text).join('');
        // The page was opened with a query, so a single question mark in all that was sent means
        // that some address kept its query.
        assert(!/secret=|\?/.test(sent), 'an address came whole');
      });
      await step('only this deployment lets pages reach its monitoring server', async () => {
        const [monitored, usual] = await Promise.all([server.address, address].map((one) => fetch(one)));
        const allows = ({ headers }: Response) =>
          headers.get('content-security-policy')!.includes(receiver.address);
        // The usual server runs without monitoring, so its policy must not name the receiver: the
        // second answer is false.
        assert.deepEqual([allows(monitored), allows(usual)], [true, false]);
      });
      await step('without the monitoring server everything goes on', async () => {
        // Announced before the receiver closes, because from then on the reports of the page are
        // refused.
        expectError(/ERR_CONNECTION_REFUSED/);
        await receiver.close();
        await sanne.getByRole('button', { name: 'Bilthoven' }).click();
        await seeNews(sanne);
        await sanne.reload();
        await seeNews(sanne);
      });
    } finally {
      // Runs after a failed step as well, so that neither server outlives the road.
      await receiver.close();
      await server.stop();
    }
  },
);

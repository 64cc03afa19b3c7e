// The application server: `node --import tsx server/main.ts`.
import './core/timeZone';
import { existsSync, rmSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { openDatabase } from './core/database';
import { inDataFolder, lockDataFolder, useDataFolder } from './core/dataFolder';
import { deleteBrokenFiles } from './core/files';
import { createServer } from './core/http';
import { logFault } from './core/log';
import { compressBuild, servePages } from './core/pages';
import { settings } from './core/settings';
import { doHourlyWork, everyHour } from './core/upkeep';
import { demonstration } from './demo';
import { choices } from './directory/people';
import { isStandIn } from './directory/settings';
import './features';
import { closePastRequests } from './planning/upkeep';

const build = resolve(process.env.BUILD_DIR || fileURLToPath(new URL('../dist', import.meta.url)));

/**
 * Its type `never` tells TypeScript that nothing after a call runs, so callers need no `return`.
 */
function stop(reason: string): never {
  console.error(reason);
  process.exit(1);
}

async function openData() {
  // New files lose all rights for group and others: a usual 0o666 becomes 0o600. It has to be set
  // before the database is made.
  process.umask(0o077); // the folder may have been made beforehand, open to others on this machine
  try {
    useDataFolder(settings.dataDir);
  } catch (error) {
    stop((error as Error).message);
  }
  // The lock comes before the clearing below; otherwise a second server could delete the data of
  // one that is running.
  if (!lockDataFolder())
    stop(`Another server is using ${inDataFolder()}. Stop it first, or choose another folder with DATA_DIR.`);
  // a demonstration that was broken off halfway is made anew
  const isComplete = existsSync(inDataFolder('complete'));
  // The files beside the database go with it, as an old write-ahead log does not belong to a new
  // database.
  if (!isComplete)
    for (const name of ['velaro.db', 'velaro.db-wal', 'velaro.db-shm', 'files', 'streams'])
      rmSync(inDataFolder(name), { recursive: true, force: true });
  const close = openDatabase(inDataFolder('velaro.db'));
  await deleteBrokenFiles();
  if (!isComplete) {
    for (const make of demonstration) await make();
    // Written last, so its presence means that every step of the demonstration succeeded. After a
    // crash before this point, the next start clears the folder and begins again.
    writeFileSync(inDataFolder('complete'), '');
  }
  return close;
}

async function greet() {
  console.log(`\n  Velaro is ready: ${settings.origin}\n`);
  if (!isStandIn) return;
  console.log('  You can sign in as');
  const people = await choices();
  // Names are padded to the longest one, so that the second column lines up.
  const width = Math.max(...people.map(({ name }) => name.length));
  for (const { name, line } of people) console.log(`    ${name.padEnd(width)}  ${line}`);
  console.log('\n  To be a second person too, open the address in a private window and sign in there.\n');
}

/**
 * The data must be open before the server accepts its first request.
 */
const closeDatabase = await openData();
const app = createServer();
servePages(app, build);
try {
  await app.listen({ port: settings.port, host: 'localhost' });
} catch (error) {
  // A port in use is a matter of settings and gets a hint; any other error is printed as it is.
  const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  stop(isTaken ? `Port ${settings.port} is taken. Choose another with PORT.` : String(error));
}
await greet();

// work that nobody waits for
process.on('unhandledRejection', (error) => logFault('background', error));
// Added before the first round of hourly work, which runs at once; the interval starts the next
// one an hour later.
everyHour(closePastRequests);
doHourlyWork();
setInterval(doHourlyWork, 3_600_000);
if (existsSync(build)) compressBuild(build);
else console.log('  The app itself is not built yet: npm run build');

let closing = false;
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, async () => {
    // a terminal tells the whole group, and whoever started us tells us again
    if (closing) return;
    // Set before the first `await`, so a second signal that arrives during the closing finds it
    // true.
    closing = true;
    // The server closes before the database, so that requests still being answered do not lose it.
    // The explicit exit is needed because the hourly interval would keep the process alive.
    await app.close();
    closeDatabase();
    process.exit(0);
  });
}

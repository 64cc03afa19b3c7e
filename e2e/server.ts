// The real server as a process of its own, on a free port and with a fresh data folder.
import { spawn } from 'node:child_process';
import { cp, mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Sqlite from 'libsql';
import { compressBuild } from '#server/core/pages';
import { Video, VideoState } from '#server/media/tables';

export interface RunningServer {
  address: string;
  /** The faults that it reported so far. */
  faults(): string;
  stop(): Promise<void>;
}

const freePort = () =>
  new Promise<number>((done, fail) => {
    const probe = createServer();
    probe.on('error', fail);
    probe.listen(0, '127.0.0.1', () => {
      const { port } = probe.address() as { port: number };
      probe.close(() => done(port));
    });
  });

/** The demonstration, ready to copy: making it and encoding its video is most of a server's work in a road. */
let madeOnce = '';

/** From now on servers start from a copy of one demonstration; answers how to end that. */
export async function makeDemonstrationOnce(): Promise<() => Promise<void>> {
  const folder = await mkdtemp(join(tmpdir(), 'velaro-'));
  const server = await startServer({ DATA_DIR: folder });
  const db = new Sqlite(join(folder, 'velaro.db'));
  const waiting = db.prepare(`select 1 from "${Video.tableName}" where "StateId" = ${VideoState.waiting}`);
  while (waiting.all().length) await pause();
  await server.stop();
  db.exec('pragma wal_checkpoint(truncate)');
  db.close();
  madeOnce = folder;
  return () => rm(folder, { recursive: true, force: true });
}

const pause = () => new Promise((done) => setTimeout(done, 50));

export async function startServer(env: Record<string, string> = {}): Promise<RunningServer> {
  const dataDir = await mkdtemp(join(tmpdir(), 'velaro-'));
  // the database's empty log goes at a moment of its own
  if (madeOnce) await cp(madeOnce, dataDir, { recursive: true, filter: (path) => !/-(wal|shm)$/.test(path) });
  const port = await freePort();
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
    env: { ...process.env, PORT: String(port), DATA_DIR: dataDir, ...env },
    stdio: ['ignore', 'ignore', 'pipe'],
  });
  let faults = '';
  server.stderr.on('data', (part) => {
    faults += part;
  });
  const ended = new Promise<void>((done) => server.on('close', () => done()));
  const address = `http://localhost:${port}`;

  async function stop() {
    server.kill();
    const forced = setTimeout(() => server.kill('SIGKILL'), 5_000);
    await ended;
    clearTimeout(forced);
    await rm(dataDir, { recursive: true, force: true });
  }

  const answers = () =>
    fetch(address).then(
      () => true,
      () => false,
    );
  const deadline = Date.now() + 120_000;
  while (!(await answers())) {
    if (server.exitCode !== null || Date.now() > deadline) {
      await stop();
      throw new Error(`the server does not start:\n${faults}`);
    }
    await pause();
  }
  return { address, faults: () => faults, stop };
}

/** Copies the built app for this run, so that a build of the meantime changes nothing; answers how to end it. */
export async function holdBuild(): Promise<() => Promise<void>> {
  const copy = await mkdtemp(join(tmpdir(), 'velaro-app-'));
  await cp('dist', copy, { recursive: true, filter: (path) => !/\.(br|gz)/.test(path) });
  await compressBuild(copy); // or every server would
  process.env.BUILD_DIR = copy; // where servers look for it
  return () => rm(copy, { recursive: true, force: true });
}

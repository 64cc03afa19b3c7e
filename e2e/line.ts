// A phone's way to the network. It can be slow, narrow or dead while the browser hears of nothing and goes on saying
// that it is online, as on a shop's Wi-Fi.
import { EventEmitter, once } from 'node:events';
import { createServer, type IncomingMessage, request, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { pipeline } from 'node:stream/promises';
import { setTimeout as after } from 'node:timers/promises';

interface State {
  /** Milliseconds that each answer comes later. */
  delay?: number;
  /** In each direction, shared by all that is under way. */
  bytesPerSecond?: number;
  /** Nothing passes and nothing ends. What the phone has sent arrives when the line is back, also when it gave up. */
  isDead?: boolean;
  /** The server hears the phone, but no answer comes back. */
  losesAnswers?: boolean;
}
type Direction = 'up' | 'down';

export interface Line {
  /** The proxy that the browser goes through. */
  proxy: string;
  /** Counts from now on, also for what is under way; `{}` is a good line. */
  set(state: State): void;
  close(): void;
}

/** As much as a phone hands to the network at once, whatever becomes of it. */
const atOnce = 64 * 1024;

/** `dropsCookies`: as a phone does with those of another site than its page's. */
export async function openLine({ dropsCookies = false } = {}): Promise<Line> {
  let state: State = {};
  const changes = new EventEmitter().setMaxListeners(0);
  const busyUntil = { up: 0, down: 0 };
  const isHeld = (direction: Direction) => state.isDead || (direction === 'down' && state.losesAnswers);

  async function pass(direction: Direction, bytes: number) {
    while (isHeld(direction)) await once(changes, 'change');
    if (!state.bytesPerSecond) return;
    busyUntil[direction] = Math.max(Date.now(), busyUntil[direction]) + (bytes * 1000) / state.bytesPerSecond;
    await after(busyUntil[direction] - Date.now());
  }
  async function* narrowed(direction: Direction, stream: Iterable<Buffer> | AsyncIterable<Buffer>) {
    for await (const part of stream)
      for (let at = 0; at < part.length; at += 4096) {
        const piece = part.subarray(at, at + 4096);
        await pass(direction, piece.length);
        yield piece;
      }
  }

  async function carry(asked: IncomingMessage, reply: ServerResponse) {
    const isSmall = Number(asked.headers['content-length'] ?? 0) <= atOnce;
    const body = isSmall ? await asked.toArray() : asked;
    await pass('up', 500);
    const { method, headers } = asked;
    if (dropsCookies) delete headers.cookie;
    const onwards = request(asked.url!, { method, headers, agent: false });
    // a server that refuses a file answers before it has all of it
    pipeline(narrowed('up', body), onwards).catch(() => {});
    const [answer]: IncomingMessage[] = await once(onwards, 'response');
    if (dropsCookies) delete answer.headers['set-cookie'];
    await after(state.delay ?? 0);
    await pass('down', 500);
    reply.writeHead(answer.statusCode!, answer.headers).flushHeaders();
    await pipeline(narrowed('down', answer), reply);
  }

  const server = createServer((asked, reply) => {
    // either side may leave halfway
    carry(asked, reply).catch(() => reply.destroy());
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  return {
    proxy: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    set(next) {
      state = next;
      changes.emit('change');
    },
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}

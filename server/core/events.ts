// The event stream: a signed-in user's pushes as server-sent events, for phones without a push service.
import { PushMessageRec, streamBeat } from '#app/platform/calls/pushMessage';
import { signedIn } from './actions';
import { listenForPushes, positionBefore } from './pushes';
import { addRoutes, caller } from './routes';
import { isSessionOpen, whenSignedOut } from './sessions';

const endings = new Map<string, Set<() => void>>();
whenSignedOut(async (sessionId) => {
  for (const end of endings.get(sessionId) ?? []) end();
});

/** A phone that reads no more is cut off; it comes back for what it missed. */
const mostUnread = 1024 * 1024;

addRoutes((app) => {
  app.get<{ Querystring: { after?: string; ago?: string } }>(
    '/moduleservices/events',
    { config: { takesPass: true } },
    async (request, reply) => {
      const asking = await caller(request, reply);
      signedIn(asking);
      // the browser repeats the last position by itself; a page that opens the stream anew can name it, or say
      // how many milliseconds ago it began
      const since =
        Number(request.headers['last-event-id'] ?? request.query.after) ||
        positionBefore(Number(request.query.ago));
      const stream = reply.hijack().raw;
      stream.writeHead(200, {
        'content-type': 'text/event-stream',
        'cache-control': 'no-store',
        'x-content-type-options': 'nosniff',
      });
      const send = (lines: string) => {
        // one that waits behind another on its connection has ended long before it closes
        if (stream.writableEnded) return;
        if (stream.writableLength > mostUnread) return void stream.destroy();
        // now: by itself it would wait until the action that sends it has made its own answer
        stream.cork();
        stream.write(`${lines}\n\n`);
        stream.uncork();
      };

      const mine = endings.get(asking.sessionId) ?? new Set();
      const end = () => stream.end();
      endings.set(asking.sessionId, mine.add(end));
      // with a position from the start, also a phone that never got a push can say what it missed
      send(`retry: 1000\nid: ${since}\nevent: ready\ndata: {}`);
      const stopListening = listenForPushes(
        asking.userId,
        (push, position) => send(`id: ${position}\ndata: ${JSON.stringify(PushMessageRec.write(push))}`),
        since,
      );
      const beat = (isOpen: boolean) => (isOpen ? send('event: beat\ndata: {}') : end());
      const timer = setInterval(() => isSessionOpen(asking.sessionId).then(beat, end), streamBeat);
      const { socket } = request.raw;
      function closed() {
        socket.off('close', closed);
        clearInterval(timer);
        stopListening();
        if (mine.delete(end) && mine.size === 0) endings.delete(asking.sessionId);
      }
      stream.on('close', closed);
      socket.on('close', closed); // its connection can go before it had its turn there
    },
  );
});

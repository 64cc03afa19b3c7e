// For tests: a small monitoring server on the loopback address that keeps what agents send it.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { gunzipSync } from 'node:zlib';

/** One line of what an agent sends: its one member names the kind. */
export interface MonitoringEvent {
  metadata?: { service: { name: string; environment: string; agent: { name: string } } };
  transaction?: {
    [member: string]: unknown;
    id: string;
    trace_id: string;
    parent_id?: string;
    name: string;
    type: string;
    duration: number;
  };
  span?: { name: string };
}

export async function startReceiver() {
  const requests: { path: string; authorization?: string; text: string; events: MonitoringEvent[] }[] = [];
  let isSilent = false;
  const http = createServer(async (request, response) => {
    // A page of the app has another origin than this server, so a browser asks with OPTIONS first
    // and sends its events only when these headers allow it.
    response.setHeader('access-control-allow-origin', '*');
    response.setHeader('access-control-allow-headers', 'content-type, content-encoding');
    if (request.method === 'OPTIONS') return response.end();
    const body = await buffer(request);
    // The body has been read, but the response is never ended: the agent stays connected and
    // waits.
    if (isSilent) return;
    const isZipped = request.headers['content-encoding'] === 'gzip';
    const text = (isZipped ? gunzipSync(body) : body).toString('utf8');
    // Each event ends with a line break, so the last piece is empty and would not parse.
    const lines = text.split('\n').filter(Boolean);
    const { url: path = '', headers } = request;
    const events = lines.map((line) => JSON.parse(line) as MonitoringEvent);
    requests.push({ path, authorization: headers.authorization, text, events });
    response.statusCode = 202;
    response.end();
  });
  // Port 0 lets the system pick a free one, so test files can run side by side.
  await new Promise<void>((done) => http.listen(0, '127.0.0.1', done));

  return {
    address: `http://127.0.0.1:${(http.address() as AddressInfo).port}`,
    requests,
    // Lines with metadata or a span give an empty list here and drop out.
    transactions: () => requests.flatMap(({ events }) => events.flatMap((event) => event.transaction ?? [])),
    /** From now on it takes requests and never answers. */
    fallSilent: () => {
      isSilent = true;
    },
    async close() {
      // Unanswered requests would keep close waiting, so their connections are cut first. Closing
      // a second time does no harm, as the error that close passes on is ignored.
      http.closeAllConnections();
      await new Promise((done) => http.close(done));
    },
  };
}

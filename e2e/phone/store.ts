/*
 * Runs a small HTTP server that plays the part of a remote store. Tests set replies and read
 * requests through the returned object, pages do the same over HTTP, and both ways end in the same
 * two maps, keyed by the path without its leading slash. `answer` notes a request before it looks
 * up the reply, so requests for unknown paths are kept too.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { json } from 'node:stream/consumers';
import type { Reply } from '../../phone/checks/stage';

interface StoreReply extends Reply {
  readonly location?: string; // where a redirect leads to
}

/**
 * A store that does what a check tells it, from another address than the app's. A page PUTs a reply where it is to
 * stand, and reads the requests for it below that.
 */
export interface Store {
  readonly address: string;
  serve(path: string, reply: StoreReply | null): void;
  requests(path: string): readonly Record<string, string>[];
  close(): void;
}

const tone = Buffer.from('fff314c00000602b10000842fcffa0000000000000000000', 'hex'); // 24 ms of an MP3

/**
 * Sound is one frame repeated to the wished length: 90 minutes are 5400 / 0.024 = 225,000 frames.
 */
const bodyOf = ({ body = '', sound }: Reply): Buffer =>
  typeof sound !== 'number' ? Buffer.from(body) : Buffer.alloc(Math.round(sound / 0.024) * tone.length, tone);

/** A live stream: what a browser wants to begin with, then each second the next. */
function playOn(response: ServerResponse) {
  response.writeHead(200, { 'content-type': 'audio/mpeg' });
  response.write(bodyOf({ sound: 200 }));
  const timer = setInterval(() => response.write(bodyOf({ sound: 1 })), 1000);
  // Without this the timer would go on writing to a closed connection.
  response.on('close', () => clearInterval(timer));
}

export async function startStore(): Promise<Store> {
  const replies = new Map<string, StoreReply>();
  const seen = new Map<string, Record<string, string>[]>();

  const serve: Store['serve'] = (path, reply) =>
    void (reply ? replies.set(path, reply) : replies.delete(path));
  const requests: Store['requests'] = (path) => seen.get(path) ?? [];

  async function answer(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('access-control-allow-origin', '*');
    response.setHeader('access-control-allow-methods', '*');
    // The asked-for headers are repeated by name, because a star does not cover an Authorization
    // header.
    response.setHeader(
      'access-control-allow-headers',
      request.headers['access-control-request-headers'] ?? '*',
    );
    // A preflight is answered before anything is noted, so `requests` holds none of them.
    if (request.method === 'OPTIONS') return response.writeHead(204).end();
    const path = request.url!.slice(1);
    if (request.method === 'PUT') {
      serve(path, (await json(request)) as Reply | null);
      return response.end();
    }
    if (path.endsWith('/requests'))
      return response.end(JSON.stringify(requests(path.replace('/requests', ''))));
    const headers = request.headers as Record<string, string>;
    seen.set(path, [...(seen.get(path) ?? []), headers]);
    const reply = replies.get(path) ?? { status: 404 };
    if (reply.sound === 'endless') return playOn(response);
    const whole = bodyOf(reply);
    const { status = 200 } = reply;
    // Only the start of a range is read, and the rest of the body follows whatever end was asked
    // for. Replies with another status ignore ranges.
    const [, range] = (status === 200 && /^bytes=(\d+)-/.exec(headers.range ?? '')) || [];
    const from = Number(range ?? 0);
    const body = whole.subarray(from);
    if (range !== undefined)
      response.setHeader('content-range', `bytes ${from}-${whole.length - 1}/${whole.length}`);
    response.writeHead(range === undefined ? status : 206, {
      ...(reply.location && { location: reply.location }),
      'accept-ranges': 'bytes',
      'content-type': reply.sound === undefined ? 'text/plain' : 'audio/mpeg',
      'content-length': body.length,
    });
    // Counted from the middle of the whole body: of ten bytes asked for from byte 2, three go out
    // at once and five after the delay. With `cut` the connection breaks off instead of sending
    // those five.
    const half = Math.max(0, (whole.length >> 1) - from);
    response.write(body.subarray(0, half));
    setTimeout(() => (reply.cut ? response.destroy() : response.end(body.subarray(half))), reply.ms ?? 0);
  }

  const server = createServer((request, response) => void answer(request, response));
  // Port 0 lets the system pick a free one, so several stores can run side by side.
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}`,
    serve,
    requests,
    close() {
      // `close` alone would wait for open connections, and an endless stream does not finish by
      // itself.
      server.closeAllConnections();
      server.close();
    },
  };
}

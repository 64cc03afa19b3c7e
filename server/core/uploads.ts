// Addresses that take a file. The body is the file itself, or a form that holds it.
import type { IncomingHttpHeaders } from 'node:http';
import type { Readable } from 'node:stream';
import { finished } from 'node:stream/promises';
import { Busboy } from '@fastify/busboy';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { ServerFailure } from '#app/platform';
import type { Caller, Permission } from './actions';
import { type Accepted, type StoredFile, storeFile } from './files';
import { addRoutes, caller } from './routes';

export interface Upload {
  caller: Caller;
  /** For addresses with parts of their own, and answers with a status of their own. */
  request: FastifyRequest;
  reply: FastifyReply;
  /** What the phone says about the file, decoded; "" when it says nothing. */
  header(name: string): string;
  /** Takes the file in. What can be refused beforehand is refused before this is called. */
  receive(about: Parameters<typeof storeFile>[1], accepted: readonly Accepted[]): Promise<StoredFile>;
}

interface Way {
  method?: 'POST' | 'PUT';
  /** The address itself shows that the sender may, as a signed one does. */
  fromAnyPage?: boolean;
}

/** Registers an address; what `answer` gives back is the JSON answer. */
export function serveUpload(
  path: string,
  permission: Permission,
  answer: (upload: Upload) => Promise<object>,
  { method = 'POST', fromAnyPage }: Way = {},
) {
  addRoutes((app) =>
    app.register(async (scope) => {
      scope.removeAllContentTypeParsers();
      scope.addContentTypeParser('*', (_request, _body, done) => done(null));
      const handler = async (request: FastifyRequest, reply: FastifyReply) => {
        const { raw, headers } = request;
        try {
          const asking = await caller(request, reply);
          permission(asking);
          const outputs = await answer({
            caller: asking,
            request,
            reply,
            header: (name) => decoded(headers[name.toLowerCase()]),
            receive: (about, accepted) => storeFile(fileIn(raw, headers), about, accepted),
          });
          return { outputs };
        } finally {
          // whoever cannot send everything, a phone or a gateway, takes the line for broken and never reads the answer
          await finished(raw.unpipe().resume()).catch(() => {});
        }
      };
      scope.route({ method, url: path, config: { fromAnyPage }, handler });
    }),
  );
}

function decoded(value: string | string[] | undefined): string {
  try {
    return decodeURIComponent(String(value ?? ''));
  } catch {
    throw new ServerFailure('malformed', 'Deze aanvraag is niet te lezen.');
  }
}

async function* fileIn(body: Readable, headers: IncomingHttpHeaders): AsyncGenerator<Uint8Array> {
  if (!/^multipart\/form-data/i.test(headers['content-type'] ?? ''))
    return yield* body.iterator({ destroyOnReturn: false });
  try {
    yield* await fileInForm(body, headers);
  } catch {
    // a form without a boundary, without a file, or that ends inside it
    throw new ServerFailure('malformed', 'Er is geen bestand ontvangen.');
  }
}

const fileInForm = (body: Readable, headers: IncomingHttpHeaders) =>
  new Promise<Readable>((resolve, reject) => {
    const form = new Busboy({ headers: headers as { 'content-type': string }, limits: { files: 1 } });
    form.on('file', (_field, file) => {
      // a phone that leaves halfway is not the end of the file
      body.on('error', (error) => file.destroy(error));
      form.on('error', (error: Error) => file.destroy(error));
      file.on('error', reject); // it can come before anybody reads
      resolve(file);
    });
    form.on('finish', reject).on('error', reject);
    body.on('error', reject).pipe(form);
  });

import { readdir } from 'node:fs/promises';
import { type IncomingMessage, type Server, type ServerResponse, createServer } from 'node:http';
import { type Call, type Feature, FileReply, type Handler, Refusal } from './feature.ts';
import { answer, createSchema } from './graphql.ts';
import { personOf } from './session.ts';
import { type Failure, type World, changeData, worldNamed } from './world.ts';

/** Path of a call with several GraphQL operations. */
const BATCH = 'graphql/batch';

interface Route {
  method: string;
  path: RegExp;
  handler: Handler;
}

const HEADERS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': 'authorization, content-type, x-env, x-json-case, cache-control, pragma',
  'Access-Control-Expose-Headers': 'Content-Disposition',
  // Otherwise, customers' data would stay in the browser's cache after a sign-out.
  'Cache-Control': 'no-store',
};

/** Starts the main server and the enrollment server. Other machines can't reach them. */
export async function startStandIn(port: number, enrollmentPort: number): Promise<Server[]> {
  const features = await loadFeatures();
  const schema = createSchema(features);
  const batch: Handler = (call) =>
    Promise.all(call.body.map((operation: { query: string }) => answer(schema, features, operation, call)));

  const main = toRoutes([{ [`POST ${BATCH}`]: batch }, ...features.map(({ routes }) => routes)]);
  const enrollment = toRoutes(features.map(({ enrollmentRoutes }) => enrollmentRoutes));
  return Promise.all([listen(main, port), listen(enrollment, enrollmentPort)]);
}

async function loadFeatures(): Promise<Feature[]> {
  const folder = new URL('features/', import.meta.url);
  const files = (await readdir(folder)).filter((name) => name.endsWith('.ts')).sort();
  const modules = await Promise.all(files.map((name) => import(new URL(name, folder).href)));
  return modules.map((module) => module.feature);
}

/** Routes without parameters come first, because "api/ticket/:id" matches "api/ticket/id" too. */
function toRoutes(lists: (Record<string, Handler> | undefined)[]): Route[] {
  return lists
    .flatMap((routes) => Object.entries(routes ?? {}))
    .sort(([a], [b]) => Number(a.includes(':')) - Number(b.includes(':')))
    .map(([route, handler]) => {
      const [method, path] = route.split(' ');
      return { method, path: new RegExp(`^${path.replace(/:(\w+)/g, '(?<$1>[^/]+)')}/?$`), handler };
    });
}

async function listen(routes: Route[], port: number): Promise<Server> {
  const server = createServer((request, response) => {
    serve(routes, request, response).catch((error) => {
      // The browser has cancelled the request.
      if (error.code === 'ECONNRESET') {
        return;
      }
      console.error(error);
      send(response, 500, { message: String(error) });
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, 'localhost', resolve);
  });
  return server;
}

async function serve(routes: Route[], request: IncomingMessage, response: ServerResponse): Promise<void> {
  if (request.method === 'OPTIONS') {
    response.writeHead(204, HEADERS).end();
    return;
  }
  const world = worldNamed(String(request.headers['x-env'] ?? ''));
  const url = new URL(request.url ?? '/', 'http://localhost');
  const path = decodeURI(url.pathname).replace(/^\//, '');
  const text = await readBody(request);

  if (path.startsWith('stand-in/')) {
    send(response, 200, control(world, path, JSON.parse(text || '{}')));
    return;
  }
  const failure = takeFailure(world, `${path} ${text}`);
  if (failure?.status === 0) {
    request.socket.destroy();
    return;
  }
  if (failure?.status) {
    send(response, failure.status, { errors: failure.errors });
    return;
  }

  const route = routes.find(({ method, path: pattern }) => method === request.method && pattern.test(path));
  if (!route) {
    world.problems.push(`Unknown call: ${request.method} ${path}`);
    send(response, 404, {});
    return;
  }
  const authorization = request.headers.authorization ?? '';
  const call: Call = {
    world,
    params: { ...route.path.exec(path)?.groups },
    query: url.searchParams,
    body: request.headers['content-type']?.includes('json') && text ? JSON.parse(text) : text,
    authorization,
    get person() {
      return personOf(world, authorization);
    },
  };
  try {
    const reply = await route.handler(call);
    send(response, 200, failure?.isEmpty ? withEmptyLists(reply, path === BATCH) : reply);
  } catch (error) {
    if (!(error instanceof Refusal)) {
      throw error;
    }
    send(response, error.status, { errors: error.errors });
  }
}

/** Answers the calls that tests make to prepare the server and to read `problems`. */
function control(world: World, path: string, body: Failure): unknown {
  const [, command, name] = path.split('/');
  switch (command) {
    case 'fail':
      return world.failures.push(body);
    case 'heal':
      return world.failures.splice(0).length;
    case 'data':
      return changeData(world, name, body);
    default:
      return world.problems;
  }
}

function takeFailure(world: World, request: string) {
  const failure = world.failures.find(
    ({ path, but, times }) =>
      times !== 0 && request.includes(path) && !(but && new RegExp(but, 'i').test(request)),
  );
  if (failure?.times) {
    failure.times -= 1;
  }
  return failure;
}

function withEmptyLists(reply: unknown, isBatch: boolean): unknown {
  // The reply to a batch is a list itself, with the key "". It keeps its entries.
  const empty = (key: string, value: unknown) => (Array.isArray(value) && (key || !isBatch) ? [] : value);
  return reply instanceof FileReply ? reply : JSON.parse(JSON.stringify(reply ?? null, empty));
}

async function readBody(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) {
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString();
}

function send(response: ServerResponse, status: number, reply: unknown): void {
  if (reply instanceof FileReply) {
    const disposition = reply.name ? `attachment; filename="${reply.name}"` : 'inline';
    response
      .writeHead(status, { ...HEADERS, 'Content-Type': reply.type, 'Content-Disposition': disposition })
      .end(reply.content);
    return;
  }
  response
    .writeHead(status, { ...HEADERS, 'Content-Type': 'application/json' })
    .end(JSON.stringify(reply ?? null));
}

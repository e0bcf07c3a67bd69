import type { World } from './world.ts';
import type { Person } from './people.ts';

/** A request to the server, as handlers get it. */
export interface Call {
  world: World;
  /** The parts of the path that the route names with ":". */
  params: Record<string, string>;
  query: URLSearchParams;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each handler knows the body of its requests
  body: any;
  authorization: string;
  /** The person to whom the access token belongs. Reading this refuses a request without a valid token. */
  readonly person: Person;
}

/** Returns what the server sends as JSON, or a `FileReply`. */
export type Handler = (call: Call) => unknown;

/** A feature of the retailer's server. Each file in `features` exports one, and the server loads them all. */
export interface Feature {
  /** Handlers by method and path, such as "GET api/config" or "POST api/notifiche/:id". */
  routes?: Record<string, Handler>;
  /** The same for the enrollment server, which has a port of its own. */
  enrollmentRoutes?: Record<string, Handler>;
  /** GraphQL types, with the feature's queries in `extend type Query { ... }`. */
  types?: string;
  /** Resolvers of the feature's queries. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the schema has checked the arguments
  queries?: Record<string, (args: any, call: Call) => unknown>;
}

/** An error reply of the server. `errors` has a flag for each reason, such as `invalidToken`. */
export class Refusal extends Error {
  constructor(
    readonly errors: Record<string, unknown> = {},
    readonly status: 400 | 401 | 403 | 404 | 415 = 400,
  ) {
    super(`Refused: ${JSON.stringify(errors)}`);
  }
}

/** A file to download or, without a name, a page to show. */
export class FileReply {
  constructor(
    readonly name: string | null,
    readonly type: string,
    readonly content: string | Uint8Array,
  ) {}
}

/** Most replies have their content in `data`. */
export const envelope = (data: unknown) => ({ data });

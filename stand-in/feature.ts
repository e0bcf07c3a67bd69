import type { World } from './world.ts';
import type { Person } from './people.ts';

/** One request, as the handlers of a feature see it. */
export interface Call {
  world: World;
  /** The parts of the path that the route names with ":". */
  params: Record<string, string>;
  query: URLSearchParams;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each handler knows what it is sent
  body: any;
  authorization: string;
  /** The person whose access token the request carries; a request without a good one is refused. */
  readonly person: Person;
}

/** What a handler returns is sent as JSON, but for files. */
export type Handler = (call: Call) => unknown;

/** One feature of the retailer's server: a file in `features`, found by itself. */
export interface Feature {
  /** "GET api/config", "POST api/notifiche/:id" and so on. */
  routes?: Record<string, Handler>;
  /** The same on the enrollment server. */
  enrollmentRoutes?: Record<string, Handler>;
  /** GraphQL types; fields of `Query` stand in `extend type Query { ... }`. */
  types?: string;
  /** What answers the fields of `Query`. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the schema has checked the arguments
  queries?: Record<string, (args: any, call: Call) => unknown>;
}

/** A refusal as the real server words it: named flags under `errors`. */
export class Refusal extends Error {
  constructor(
    readonly errors: Record<string, unknown> = {},
    readonly status: 400 | 401 | 403 | 404 | 415 = 400,
  ) {
    super(`Refused: ${JSON.stringify(errors)}`);
  }
}

/** A file to save or, without a name, a page to show. */
export class FileReply {
  constructor(
    readonly name: string | null,
    readonly type: string,
    readonly content: string | Uint8Array,
  ) {}
}

/** The envelope of most replies. */
export const envelope = (data: unknown) => ({ data });

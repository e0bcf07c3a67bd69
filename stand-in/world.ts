/** A copy of the sample data for one test. Calls name it in the header `x-env`. */
export class World {
  /** Calls of the app that a real server wouldn't accept. A journey fails when there are any. */
  readonly problems: string[] = [];
  readonly failures: Failure[] = [];

  constructor(readonly name: string) {}
}

/** Makes calls fail, or answer with empty lists. */
export interface Failure {
  /** Part of the call's path and body, which are joined by a blank. */
  path: string;
  /** A pattern for calls that the server answers as usual. */
  but?: string;
  /** Empties the lists in the reply. */
  isEmpty?: true;
  /** The status of the reply: 0 cuts the connection instead, and 204 makes the reply empty. */
  status?: number;
  /** Reasons for a refusal. The server may also refuse with the status 200. */
  errors?: Record<string, unknown>;
  /** How many calls are affected: all of them when undefined. */
  times?: number;
}

const worlds = new Map<string, World>();

export function worldNamed(name: string): World {
  const world = worlds.get(name) ?? new World(name);
  worlds.set(name, world);
  return world;
}

const dataOf = new Map<string, (world: World) => object>();

/** Sample data, with a copy for each world. Tests change it by this name. */
export function perWorld<T extends object>(name: string, create: (world: World) => T): (world: World) => T {
  const copies = new WeakMap<World, T>();
  const read = (world: World) => {
    const copy = copies.get(world) ?? create(world);
    copies.set(world, copy);
    return copy;
  };
  dataOf.set(name, read);
  return read;
}

/** Changes members of sample data, such as `{ "fen-hva-x-003": false }` in "moduli", and returns all of the data. */
export function changeData(world: World, name: string, changes: object): object {
  const read = dataOf.get(name);
  if (!read) {
    throw new Error(`No sample data is named "${name}". There are: ${[...dataOf.keys()].join(', ')}`);
  }
  return Object.assign(read(world), changes);
}

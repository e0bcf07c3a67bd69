/** A copy of the sample data of its own, named by the header `x-env`: what one test changes, no other sees. */
export class World {
  /** What the app did that no real server would accept. A journey fails when there is any. */
  readonly problems: string[] = [];
  readonly failures: Failure[] = [];

  constructor(readonly name: string) {}
}

/** A path that answers badly until told otherwise. */
export interface Failure {
  /** Part of the path, or of the GraphQL query. */
  path: string;
  /** A pattern of those that answer all the same. */
  but?: string;
  /** Answers, with lists that have no entries. */
  isEmpty?: true;
  /** The status to answer with; 0 gives no answer at all. */
  status?: number;
  /** Milliseconds to wait before the answer. */
  delay?: number;
  errors?: Record<string, unknown>;
  /** How often; without it, always. */
  times?: number;
}

const worlds = new Map<string, World>();

export function worldNamed(name: string): World {
  const world = worlds.get(name) ?? new World(name);
  worlds.set(name, world);
  return world;
}

const dataOf = new Map<string, (world: World) => object>();

/** Sample data of which each world has its own copy. Tests change it by its name. */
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

/** Writes members of a world's sample data, `{ "fen-hva-x-003": false }` into "moduli" for instance, and gives it all. */
export function changeData(world: World, name: string, changes: object): object {
  const read = dataOf.get(name);
  if (!read) {
    throw new Error(`No sample data is named "${name}". There are: ${[...dataOf.keys()].join(', ')}`);
  }
  return Object.assign(read(world), changes);
}

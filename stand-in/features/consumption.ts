import { randomUUID } from 'node:crypto';
import { type Call, type Feature, FileReply, Refusal } from '../feature.ts';
import { monthsFromNow } from '../dates.ts';
import { ownedBy } from '../people.ts';
import { byBand } from '../usage.ts';
import { type World, perWorld } from '../world.ts';
import { sedi } from './sites.ts';
import { usedAt } from './supplies.ts';

type Utility = 'ee' | 'gas';

interface Job {
  utility: Utility;
  kind: 'data' | 'excel';
  request: { from: string; to: string; idSede: string[] };
  /** How often the app has asked for the progress. */
  polls: number;
}

/** Jobs by token. The worlds share them because the download of a spreadsheet names no world. */
const jobs = new Map<string, Job>();

/** How often the app has to ask for the progress until a job is done. */
const pace = perWorld('consumption', () => ({ pollsUntilDone: 2 }));

function start(kind: Job['kind'], utility: Utility) {
  return (call: Call) => {
    const own = sedi(call.world)
      .all.filter(ownedBy(call.person))
      .map(({ idsede }) => String(idsede));
    const { from, to, idSede, massive } = call.body;
    const isRequest =
      [from, to].every((day) => /^\d{4}-\d\d-01$/.test(day)) && idSede.length && typeof massive === 'boolean';
    if (!isRequest || !idSede.every((id: string) => own.includes(id))) {
      throw new Refusal();
    }
    const token = randomUUID();
    jobs.set(token, { utility, kind, request: call.body, polls: 0 });
    return { access_token: token };
  };
}

function jobOf({ query }: Call, kind: Job['kind'], utility?: Utility): Job {
  const job = jobs.get(query.get('token') ?? '');
  if (job?.kind !== kind || (utility && job.utility !== utility)) {
    throw new Refusal({ invalidToken: true }, 403);
  }
  return job;
}

function progressOf(job: Job, { world }: Call): { progress: number; isDone: boolean } {
  job.polls += 1;
  const { pollsUntilDone } = pace(world);
  return {
    progress: Math.min(100, Math.round((job.polls / pollsUntilDone) * 100)),
    isDone: job.polls >= pollsUntilDone,
  };
}

/** The months with a contract. Billed consumption ends with last month. */
function monthsOf({ request: { from, to, idSede }, utility }: Job, world: World): object[] {
  const months = Array.from({ length: 120 }, (_, position) => monthsFromNow(position - 120)).filter(
    (month) => month.slice(0, 10) >= from && month.slice(0, 10) <= to,
  );
  return months.flatMap((competenza) => {
    const tot = usedAt(world, idSede.map(Number), competenza);
    if (!tot) {
      return [];
    }
    if (utility === 'gas') {
      return { competenza, pcs: 38.1, prelieviGJ: Math.round(tot * 3.81) / 100, prelieviSMC: tot };
    }
    const [f1, f2, f3] = byBand(tot);
    return { competenza, f0: 0, f1, f2, f3, fp: 0, op: 0, tot };
  });
}

function routesOf(utility: Utility): Feature['routes'] {
  return {
    [`POST api/consumi-fatturati/${utility}/data`]: start('data', utility),
    [`GET api/consumi-fatturati/${utility}`]: (call) => {
      void call.person;
      const job = jobOf(call, 'data', utility);
      const { progress, isDone } = progressOf(job, call);
      return { progress, data: isDone ? monthsOf(job, call.world) : null };
    },
    [`POST api/consumi-fatturati/${utility}/excel`]: start('excel', utility),
    [`GET api/consumi-fatturati/${utility}/excel`]: (call) => {
      jobOf(call, 'excel', utility);
      return new FileReply(`consumi-${utility}.xlsx`, 'application/vnd.ms-excel', 'consumi');
    },
  };
}

/** Billed consumption. The server calculates it in a job, and the app asks for the progress. */
export const feature: Feature = {
  routes: {
    ...routesOf('ee'),
    ...routesOf('gas'),
    'GET api/consumi-fatturati/excel/status': (call) => {
      void call.person;
      const { progress, isDone } = progressOf(jobOf(call, 'excel'), call);
      return { progress, status: isDone ? 1 : 0 };
    },
  },
};

import { randomUUID } from 'node:crypto';
import { type Call, Refusal } from './feature.ts';
import { type World, perWorld } from './world.ts';

/** A contract that is being signed. */
export interface Stage {
  IdStage: number;
  /** Lets its bearer read and change the contract. */
  Token: string;
  /** As it was last saved: the id of its offer, and a record for each of its parts. */
  Contratto: { IdAdesione: number; ContattoLegale?: { Email?: string; Cellulare?: string } };
  /** The index of the step that the customer has reached, or "complete". */
  step: string;
  isImported: boolean;
  /** The SMS codes that are on their way. */
  codes: Set<'phone' | 'signature'>;
  /** Numbers and addresses that have been confirmed. */
  confirmed: Set<string | undefined>;
  signatures: Set<'phone' | 'email'>;
  papers: { idUploadLog: number; userFileName: string; slot: string }[];
}

export const stages = perWorld('stages', () => ({
  /** The last number that was given away, to a paper as well. */
  last: 9000,
  all: [] as Stage[],
}));

export function newStage(world: World, Contratto: Stage['Contratto']): Stage {
  const stage: Stage = {
    IdStage: ++stages(world).last,
    Token: randomUUID(),
    Contratto,
    step: '0',
    isImported: false,
    codes: new Set(),
    confirmed: new Set(),
    signatures: new Set(),
    papers: [],
  };
  stages(world).all.push(stage);
  return stage;
}

/** The contract whose token a call shows, in its address on the one server and as its authority on the other. */
export function stageOf({ world, params, query, authorization }: Call): Stage {
  const token = query.get('token') ?? authorization.replace(/^Retailer /, '');
  const stage = stages(world).all.find(({ Token }) => Token === token);
  if (!stage || (params.stage && params.stage !== String(stage.IdStage))) {
    throw new Refusal({ notAuthorized: true }, 403);
  }
  return stage;
}

/** Nobody changes a contract any more that is complete. */
export function checkOpen({ isImported }: Stage): void {
  if (isImported) {
    throw new Refusal({ isCompleted: true });
  }
}

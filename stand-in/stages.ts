import { randomUUID } from 'node:crypto';
import { type Call, Refusal } from './feature.ts';
import { type World, perWorld } from './world.ts';

/** A contract that a customer fills in and signs. */
export interface Stage {
  IdStage: number;
  /** A call with this token may read and change the contract. */
  Token: string;
  /** The contract as it was last saved: the id of its offer, and the fields by entity. */
  Contratto: { IdAdesione: number; ContattoLegale?: { Email?: string; Cellulare?: string } };
  /** The index of the step that the customer has reached, or "complete". */
  step: string;
  isImported: boolean;
  /** Purposes for which an SMS code was sent. */
  codes: Set<'phone' | 'signature'>;
  /** Phone numbers and mail addresses that the customer has confirmed. */
  confirmed: Set<string | undefined>;
  signatures: Set<'phone' | 'email'>;
  documents: { idUploadLog: number; userFileName: string; slot: string }[];
}

export const stages = perWorld('stages', () => ({
  /** The last id that was given to a contract or a document. */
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
    documents: [],
  };
  stages(world).all.push(stage);
  return stage;
}

/**
 * The contract whose token the call has: in its address on the enrollment server, in the header "Authorization" on the
 * main server.
 */
export function stageOf({ world, params, query, authorization }: Call): Stage {
  const token = query.get('token') ?? authorization.replace(/^Retailer /, '');
  const stage = stages(world).all.find(({ Token }) => Token === token);
  if (!stage || (params.stage && params.stage !== String(stage.IdStage))) {
    throw new Refusal({ notAuthorized: true }, 403);
  }
  return stage;
}

/** Refuses to change a complete contract. */
export function checkOpen({ isImported }: Stage): void {
  if (isImported) {
    throw new Refusal({ isCompleted: true });
  }
}

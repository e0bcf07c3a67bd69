import { type Feature, Refusal } from '../feature.ts';
import { type Stage, checkOpen, newStage, stageOf } from '../stages.ts';
import { offerWith } from './enrollment-offers.ts';
import { isSigned } from './enrollment-validations.ts';

/** The parts of a contract whose keys are ids, or come from the address of the page. */
const DICTIONARIES = [
  'Custom',
  'downloads',
  'downloadConfirms',
  'uploads',
  'activateRecurringPayments',
  'offerSummarys',
];

/** The app's header "X-Json-Case" asks for capitalised names, except in dictionaries. */
function capitalised(part: unknown, isDictionary = false): unknown {
  if (typeof part !== 'object' || part === null || Array.isArray(part)) {
    return part;
  }
  return Object.fromEntries(
    Object.entries(part).map(([name, value]) => [
      isDictionary ? name : name[0].toUpperCase() + name.slice(1),
      capitalised(value, DICTIONARIES.includes(name)),
    ]),
  );
}

/** The contract with all entities and fields of its offer. Those that are unset are null. */
function withNulls(contract: Stage['Contratto'] & Record<string, unknown>) {
  const { settings } = offerWith(contract.IdAdesione).template;
  const parts = [...Object.keys(settings), ...DICTIONARIES].map((name) => {
    const unset = Object.keys(settings[name] ?? {}).map((field) => [field, null]);
    return [name, contract[name] ? { ...Object.fromEntries(unset), ...contract[name] } : null];
  });
  return { ...contract, ...Object.fromEntries(parts) };
}

const reply = ({ IdStage, Token, Contratto }: Stage) => ({
  IdStage,
  Token,
  Contratto: capitalised(withNulls(Contratto)),
});

function importContract(stage: Stage): void {
  checkOpen(stage);
  stage.isImported = true;
  stage.step = 'complete';
}

export const feature: Feature = {
  enrollmentRoutes: {
    'POST api/v1/retailer/idstage-generate/:offer': ({ world, params }) => {
      const { idAdesione } = offerWith(params.offer).adesione;
      const { IdStage, Token } = newStage(world, { IdAdesione: idAdesione });
      return { IdStage, Token };
    },

    'POST api/v1/retailer/contratto': ({ world, body }) => {
      offerWith(body.IdAdesione);
      return reply(newStage(world, body));
    },
    'POST api/v1/retailer/contratto/:stage': (call) => {
      const stage = stageOf(call);
      checkOpen(stage);
      offerWith(call.body.IdAdesione);
      if (Array.isArray(call.body.ContattoLegale?.CanaliContatto)) {
        throw new Refusal({ notValid: true });
      }
      stage.Contratto = call.body;
      return reply(stage);
    },
    /** The reply has no token because the caller has it already. */
    'GET api/v1/retailer/contratto/:stage': (call) => ({ ...reply(stageOf(call)), Token: undefined }),

    'POST api/v1/retailer/contratto/:stage/state': (call) => {
      stageOf(call).step = String(call.body.step);
      return {};
    },
    'POST api/v1/retailer/contratto/:stage/complete-import': (call) => {
      const stage = stageOf(call);
      if (!isSigned(call.world, stage)) {
        throw new Refusal({ notSigned: true });
      }
      importContract(stage);
      return {};
    },
    /** Called by a mailed link. `esito` is false while the contract isn't signed. */
    'POST api/v1/retailer/contratto/:stage/import': (call) => {
      const stage = stageOf(call);
      const esito = isSigned(call.world, stage);
      if (esito) {
        importContract(stage);
      }
      return { esito };
    },
  },
};

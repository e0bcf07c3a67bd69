/*
 * Checks the record that is saved for a request and the utility it gets. `reclamoToSave` joins the
 * customer's input with settings of the request type, and with the workflow of the stored request
 * if there is one. `requestUtility` chooses between the utility of the sites and that of the type.
 */
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { Sede } from '@vesk-front/sede/models/sede';
import { reclamoToSave, requestUtility } from './save-body';

const config: MotiviReclamoConfig = {
  idMotivoReclamo: 22,
  idStatoReclamo: 1,
  idStep: 4,
  idReparto: 3,
  idCanaleIN: 5,
};
const written = {
  idreclamo: 7101,
  idanagrafica: 1001,
  motivoReclamo: 'Contatore',
  dettagli: 'Gira da solo',
  reclamiSedi: [{ idreclamo: 7101, idreclamiSede: 0, idsede: 8 }],
  codUtility: 'EE',
};
/**
 * The stored request stands at step 2, and its only transition leads from there to step 3 with
 * state 6.
 */
const stored = {
  reclamo: { idstep: 2 } as Reclamo,
  workflow: [{ idStepPrev: 2, idStepNext: 3, idStato: 6 }],
};

it('a new request gets the settings of its type', () => {
  // `dataOra` is taken during the call, so only its type can be compared.
  expect(reclamoToSave(config, false, null, written)).toEqual({
    idreclamo: 7101,
    idfornitore: 0,
    idanagrafica: 1001,
    dataOra: expect.any(Date),
    motivoReclamo: 'Contatore',
    dettagli: 'Gira da solo',
    idmotivoReclamo: 22,
    idstatoReclamo: 1,
    idstep: 4,
    idreparto: 3,
    codUtility: 'EE',
    idcanaleIn: 5,
    reclamiSedi: [{ idreclamo: 7101, idreclamiSede: 0, idsede: 8 }],
  });
});

// These differ from state 1 and step 4 of the type, which a new request gets. A draft doesn't
// follow the transition and has no step.
it.each([
  [false, { idstatoReclamo: 6, idstep: 3 }],
  [true, { idstatoReclamo: 10, idstep: null }],
])(
  'saving a stored request moves it to its next step, unless it is saved as a draft: %s',
  (isDraft, standing) => {
    expect(reclamoToSave(config, isDraft, stored, written)).toMatchObject(standing);
  },
);

/**
 * Site 3 has no sheet and so no utility. Site 4 has both, and electricity is looked at first, so
 * it counts as `EE`.
 */
const sites: Partial<Sede>[] = [
  { idsede: 1, schedaTecnicaEeToday: {} },
  { idsede: 2, schedaTecnicaGasToday: {} },
  { idsede: 3 },
  { idsede: 4, schedaTecnicaEeToday: {}, schedaTecnicaGasToday: {} },
];

// Sites 1 and 3 give `EE` and undefined, two different values, so the type decides. Site 3 alone
// gives a single value, but an undefined one, with the same result. Id 99 matches no site and
// leaves the list empty.
it.each<[Partial<MotiviReclamoConfig>, number[], string]>([
  [{ calculateUtility: true }, [1, 4], 'EE'],
  [{ calculateUtility: true }, [2], 'GAS'],
  [{ calculateUtility: true }, [1, 2], 'SERV'],
  [{ calculateUtility: true }, [1, 3], 'SERV'],
  [{ calculateUtility: true }, [3], 'SERV'],
  [{ calculateUtility: true }, [99], 'SERV'],
  [{ calculateUtility: true, maxNumeroSedi: 0 }, [1], 'SERV'],
  [{ calculateUtility: false }, [1], 'SERV'],
])('with %o, a request about the sites %o has the utility %s', (more, chosen, utility) => {
  const about = sites.filter(({ idsede }) => chosen.includes(idsede!));
  expect(requestUtility({ codUtility: 'SERV', ...more }, about)).toBe(utility);
});

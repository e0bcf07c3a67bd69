/*
 * Checks how a request is put together for saving: the body as a whole, its step in the workflow,
 * its links to invoices and the utility it is about. The fixtures are partial objects cast to the
 * full types, so they hold just the fields that these cases read.
 */
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { Sede } from '@vesk-front/sede/models/sede';
import { invoiceLinks, requestUtility, siteLinks, ticketSaveBody } from './save-body';

const config: MotiviReclamoConfig = {
  idMotivoReclamo: 22,
  idStatoReclamo: 1,
  idStep: 4,
  idReparto: 3,
  idCanaleIN: 5,
};
const content = {
  motivoReclamo: 'Contatore',
  dettagli: 'Gira da solo',
  reclamiSedi: siteLinks([8]),
  codUtility: 'EE',
  aidFields: {},
};
/**
 * The request stands at step 2, and the one workflow row leads from there to step 3 with state 6.
 */
const stored = {
  reclamo: { idstep: 2 },
  workflow: [{ idStepPrev: 2, idStepNext: 3, idStato: 6 }],
} as ReclamoResourceWithConfig;

it('writes a request as the server keeps it', () => {
  const body = ticketSaveBody(config, content, {
    isDraft: false,
    idreclamo: 7101,
    idanagrafica: 1001,
    stored: null,
  });
  expect(body).toEqual({
    reclamo: {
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
    },
    aidFields: {},
  });
});

// Sent, the request takes step 3 and state 6 from that row, not step 4 and state 1 from the
// config. As a draft it has no step.
it.each([
  [false, { idstatoReclamo: 6, idstep: 3 }],
  [true, { idstatoReclamo: 10, idstep: null }],
])('moves a stored request on in its workflow, unless it is a draft: %s', (isDraft, standing) => {
  const { reclamo } = ticketSaveBody(config, content, { isDraft, idreclamo: 1, idanagrafica: 1, stored });
  expect(reclamo).toMatchObject(standing);
});

it('names invoices as the list has them, or as the request had them before', () => {
  const invoices = [{ idfattura: 1, idsede: 8, numeroDoc: '2026/1' }] as Fattura[];
  // The ids 5 and 6 of the old link must not show up in the result: links are written anew, with
  // idreclamiSede 0 and without the request's id.
  const before = [{ idreclamo: 5, idreclamiSede: 6, idsede: 9, idfattura: 2, numeroFattura: '2026/2' }];
  expect(invoiceLinks([1, 2], invoices, before)).toEqual([
    { idreclamiSede: 0, idsede: 8, idfattura: 1, numeroFattura: '2026/1' },
    { idreclamiSede: 0, idsede: 9, idfattura: 2, numeroFattura: '2026/2' },
  ]);
  // Invoice 3 is in neither list, so its site can't be told, and a link without a site must not be
  // built.
  expect(() => invoiceLinks([3], invoices, before)).toThrow();
});

/**
 * One site for each case: electricity sheet, gas sheet, none, and both, where the electricity
 * sheet decides.
 */
const sites: Partial<Sede>[] = [
  { idsede: 1, schedaTecnicaEeToday: {} },
  { idsede: 2, schedaTecnicaGasToday: {} },
  { idsede: 3 },
  { idsede: 4, schedaTecnicaEeToday: {}, schedaTecnicaGasToday: {} },
];

// Sites 1 and 4 both give EE, so they agree. Sites 1 and 3 give EE and undefined, which counts as
// two answers; site 3 alone gives one answer, but an undefined one; 99 matches no site. These fall
// back to the config's own SERV, as do a type that takes no sites and one that doesn't ask for the
// calculation.
it.each<[Partial<MotiviReclamoConfig>, number[], string]>([
  [{ calculateUtility: true }, [1, 4], 'EE'],
  [{ calculateUtility: true }, [2], 'GAS'],
  [{ calculateUtility: true }, [1, 2], 'SERV'],
  [{ calculateUtility: true }, [1, 3], 'SERV'],
  [{ calculateUtility: true }, [3], 'SERV'],
  [{ calculateUtility: true }, [99], 'SERV'],
  [{ calculateUtility: true, maxNumeroSedi: 0 }, [1], 'SERV'],
  [{ calculateUtility: false }, [1], 'SERV'],
])('with %o, the sites %o are about %s', (more, chosen, utility) => {
  expect(requestUtility({ codUtility: 'SERV', ...more }, chosen, sites as Sede[])).toBe(utility);
});

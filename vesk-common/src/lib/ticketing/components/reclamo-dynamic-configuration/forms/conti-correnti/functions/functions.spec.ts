import { FormControl, ValidationErrors } from '@angular/forms';
import { NEVER, Observable, of } from 'rxjs';
import { SpecializedFormParameters } from '../../../models/specialized-form';
import { BancaConStato, getBancheSelezionabili, toBankFields, toBankOptions } from './banche';
import { ContactOption, offeredContacts } from './contatti';
import { ContiCorrentiParameters, getParameters } from './get-parameters';
import { getIbanCanInsertValidator, getIbanPattern } from './iban';
import { chosenLines, toRigheDaAssociare } from './righe-contratto';
import { SelectionMode } from './selection-mode';

const IBAN = 'IT60X0542811101000000123456';

describe('the settings of the request type', () => {
  const read = (dynamicConfig: Record<string, unknown> | null, tipoPersona = 'F') =>
    getParameters({
      dynamicConfig,
      isDisabled: of(false),
      anagrafica: { idAnagrafica: 7, ragSoc: '', tipoPersona },
    } satisfies SpecializedFormParameters);
  const mandates = {
    MandatoSepaTipoPredefinito: '1',
    IsTipoMandatoEditable: true,
    MandatoSepaTipoBusiness: 2,
    IsTipoMandatoBusinessEditable: false,
  };

  it.each<[string, Partial<ContiCorrentiParameters>, ContiCorrentiParameters]>([
    [
      'none allow a new bank with any holder, and no change of its mandate',
      {
        idBancaSelectionMode: SelectionMode.OnlyNew,
        intestatarioSelectionMode: SelectionMode.Both,
        intestatarioTipoPersona: null,
        tipiPagamentoSelezionabili: [],
        mandatoSepaTipo: null,
        isInizioValiditaEditable: false,
      },
      read(null),
    ],
    [
      'numbers count as texts',
      { idBancaSelectionMode: SelectionMode.OnlyExisting, intestatarioTipoPersona: 'F' },
      read({ IDBancaSelectionMode: 1, IntestatarioTipoPersona: 0 }),
    ],
    ['a person', { mandatoSepaTipo: '1', isTipoMandatoEditable: true }, read(mandates)],
    ['a company', { mandatoSepaTipo: '2', isTipoMandatoEditable: false }, read(mandates, 'G')],
    [
      'a company without a type of its own',
      { mandatoSepaTipo: '1', isTipoMandatoEditable: true },
      read({ ...mandates, MandatoSepaTipoBusiness: '-' }, 'G'),
    ],
    ['a stored list', { tipiPagamentoSelezionabili: ['3'] }, read({ TipiPagamentoSelezionabili: '["3"]' })],
  ])('%s', (_, expected, parameters) => {
    expect(parameters).toMatchObject(expected);
  });
});

describe('banks', () => {
  const bank = (idbanca: number, iban: string, idStatoDomiciliazione?: number): BancaConStato => ({
    idbanca,
    iban,
    idStatoDomiciliazione,
    descrizioneAbi: 'EMIL',
  });
  const banche = [
    bank(1, 'B', 1),
    bank(2, 'A', 2),
    bank(3, 'B', 3),
    bank(4, 'C', -1),
    bank(5, 'D'),
    bank(6, 'A', 1),
  ];

  it('can be chosen once for each IBAN, where the direct debit has come furthest', () => {
    expect(getBancheSelezionabili(banche).map(({ idbanca }) => idbanca)).toEqual([3, 2]);
  });

  it.each([
    [SelectionMode.OnlyNew, ['[Nuova banca]']],
    [SelectionMode.OnlyExisting, ['A EMIL (in elaborazione)', 'B EMIL ']],
    [SelectionMode.Both, ['A EMIL (in elaborazione)', 'B EMIL ', '[Nuova banca]']],
  ])('in mode %s: %o', (mode, labels) => {
    expect(toBankOptions(banche, mode).map(({ label }) => label)).toEqual(labels);
  });

  it.each([
    [{ idintestatario: 5, idreferente: 5 }, 'NO'],
    [{ idintestatario: 5, idreferente: 6 }, 'SI'],
    [{ idintestatario: 0 }, 'NO'],
  ])('%o: somebody else signs: %s', (contacts, IntestatarioNoReferente) => {
    const fields = toBankFields({ ...banche[0], ...contacts });
    expect(fields).toMatchObject({ IBAN: 'B', MandatoSepaLuogo: '-', IntestatarioNoReferente });
  });
});

describe('an IBAN', () => {
  const abroad = { 'fen-hvx-x-025a': true };

  it.each([
    [IBAN, {}, true],
    [IBAN.toLowerCase(), {}, true],
    [IBAN.slice(1), {}, false],
    [`${IBAN.slice(0, 4)} ${IBAN.slice(4)}`, {}, false],
    [`FR${IBAN.slice(2)}`, {}, false],
    [`FR${IBAN.slice(2)}`, abroad, true],
    ['A'.repeat(11), abroad, false],
    ['A'.repeat(31), abroad, true],
    ['A'.repeat(32), abroad, false],
  ])('%s with the modules %o: %s', (iban, moduli, isValid) => {
    expect(!getIbanPattern(moduli)(new FormControl(iban))).toBe(isValid);
  });

  const known = (idStatoDomiciliazione: number) => of([{ idbanca: 1, iban: IBAN, idStatoDomiciliazione }]);
  it.each<[string, Observable<BancaConStato[]>, SelectionMode, string, ValidationErrors | null]>([
    ['pays already', known(1), SelectionMode.OnlyNew, IBAN, { e: 'IBAN già censito' }],
    [
      'can be chosen',
      known(3),
      SelectionMode.Both,
      IBAN,
      { e: 'IBAN già censito, selezionarlo dal menù a tendina' },
    ],
    ['is written otherwise', known(3), SelectionMode.Both, IBAN.toLowerCase(), null],
    ['does not pay', known(-1), SelectionMode.Both, IBAN, null],
    ['can not be told yet', NEVER, SelectionMode.Both, IBAN, { e: 'IBAN in fase di controllo' }],
    ['is not there', NEVER, SelectionMode.Both, '', null],
  ])('that %s', (_, banche$, mode, iban, errors) => {
    const control = new FormControl(iban);
    control.markAsDirty();
    expect(getIbanCanInsertValidator(banche$, mode, 'e')(control)).toEqual(errors);
  });
});

describe('contacts', () => {
  const contacts: ContactOption[] = [
    { value: '5', label: 'Maria', kind: 'F' },
    { value: '6', label: 'Sartoria', kind: 'G' },
    { value: '-1', label: 'Nuovo contatto' },
  ];

  it.each([
    [SelectionMode.Both, null, ['5', '6', '-1']],
    [SelectionMode.Both, 'F' as const, ['5', '-1']],
    [SelectionMode.Both, 'G' as const, ['6', '-1']],
    [SelectionMode.OnlyNew, 'F' as const, ['-1']],
    [SelectionMode.OnlyExisting, null, ['5', '6']],
  ])('offered in mode %s, only of the kind %s: %o', (mode, only, values) => {
    expect(offeredContacts(contacts, mode, only).map(({ value }) => value)).toEqual(values);
  });
});

describe('contract lines', () => {
  const line = (idrigaContratto: number, codUtility: string, indirizzo: string, codicePunto?: string) => ({
    idrigaContratto,
    codUtility,
    codicePunto,
    indirizzo,
    localita: 'CARPI',
    provincia: 'MO',
  });
  const righe = toRigheDaAssociare([
    line(1, 'GAS', 'VIA PO 1'),
    line(2, 'EE', 'VIA PO 1', 'IT001'),
    line(3, 'ACQUA', 'VIA PO 1'),
    line(4, 'EE', 'VIA ADDA 2', 'IT002'),
    { idrigaContratto: 5, codUtility: 'EE', codicePunto: 'IT003', indirizzo: null, provincia: null },
  ]);

  it('are those of light and gas, by their address', () => {
    expect(righe.map(({ value, label }) => [value, label])).toEqual([
      ['5', ' -IT003 - EE'],
      ['4', 'VIA ADDA 2 CARPI (MO) -IT002 - EE'],
      ['1', 'VIA PO 1 CARPI (MO)  - GAS'],
      ['2', 'VIA PO 1 CARPI (MO) -IT001 - EE'],
    ]);
  });

  it.each([
    [['1', '2', '9'], ['2']],
    [['1'], []],
    [null, []],
  ])('of %o, those of light are %o', (chosen, ofLight) => {
    expect(chosenLines(righe, chosen, 'EE')).toEqual(ofLight);
  });
});

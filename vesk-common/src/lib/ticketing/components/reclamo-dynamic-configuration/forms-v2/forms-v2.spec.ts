import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormControl } from '@qor/forms/form-control';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { SpecializedFormConfigurationServiceV2 } from '../providers/specialized-form-configuration-v2.service';

const SITES = [
  { idsede: 91, indirizzo: 'Via Roma 1', localita: 'Carpi', provincia: 'MO', cap: '41012', toponimo: 'Roma' },
  { idsede: 92, indirizzo: 'Corso Italia 5', descrizioneSede: 'Ufficio' },
];

describe('the specialized forms of requests in the app', () => {
  const create = (guid: string, tipoPersona = 'F') => {
    const answer = new Subject<{ data: { sedi: typeof SITES } }>();
    const fresh = { fetchPolicy: 'network-only' };
    const query = (_text: string, _variables: null, options: object) =>
      JSON.stringify(options) === JSON.stringify(fresh) ? answer : of({ data: { sedi: SITES } });
    const none = () => of([]);
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpService, useValue: { get: none } },
        { provide: AuthHttpService, useValue: { get: none, query } },
        {
          provide: LookupService,
          useValue: {
            getProvinces: () => of([{ id: 'MO', description: 'Modena' }]),
            getComuni: () => of([{ id: 1, description: 'Carpi' }]),
            getCap: () => of([{ id: 'Carpi', description: '41012' }]),
            getFrazioni: none,
            getTipoIndirizzi: none,
          } satisfies Partial<LookupService>,
        },
      ],
    });
    const { title, formGroup } = TestBed.inject(SpecializedFormConfigurationServiceV2).getUserForm(guid, {
      anagrafica: { idAnagrafica: 7, tipoPersona } as never,
      isDisabled: of(false),
    })!;
    const control = (name: string) => formGroup.controls[name] as QorFormControl;
    return {
      title,
      formGroup,
      control,
      answer: () => answer.next({ data: { sedi: SITES } }),
      pick: (name: string, value: unknown) => {
        control(name).markAsDirty();
        control(name).setValue(value);
      },
    };
  };

  it.each([
    [TicketGuid.ModalitaInvioFattura, 'Cambio modalità invio fattura'],
    [TicketGuid.IndirizzoFatturazione, 'Gestione indirizzo fatturazione'],
    [TicketGuid.Residenza.toLowerCase(), 'Gestione residenza/sede legale'],
    [TicketGuid.CanoneMensile, 'Gestione della carica'],
  ])('%s is "%s"', (guid, title) => expect(create(guid).title).toBe(title));

  it('show address, description and id of each billing site', () => {
    const { control } = create(TicketGuid.IndirizzoFatturazione);
    expect(control('SEDE').items()).toEqual([
      { value: 91, label: 'Via Roma 1 Carpi MO', description: '', meta: ['Id Sede: 91'] },
      { value: 92, label: 'Corso Italia 5  ', description: 'Ufficio', meta: ['Id Sede: 92'] },
      { value: null, label: 'Nuova sede' },
    ]);
  });

  it('begin with the first residence, and clear the date when another one is chosen', () => {
    const { answer, formGroup, pick } = create(TicketGuid.Residenza);
    answer();
    expect(formGroup.value).toMatchObject({ SEDE: 91, CAP: '41012', Toponimo: 'Roma' });
    expect(formGroup.dirty).toBe(false);
    pick('DataCambioResidenza', new Date());
    pick('SEDE', 92);
    expect(formGroup.value).toMatchObject({
      CAP: null,
      Toponimo: 'Corso Italia 5',
      DataCambioResidenza: null,
    });
    answer();
    expect(formGroup.value.SEDE).toBe(92);
  });

  it('keep a stored residence', () => {
    const { answer, formGroup } = create(TicketGuid.Residenza);
    const stored = { SEDE: 92, Toponimo: 'Verdi', DataCambioResidenza: new Date(2026, 11, 1) };
    formGroup.load(stored);
    answer();
    expect(formGroup.value).toMatchObject(stored);
  });

  it.each<[string, number | null, number | null, boolean]>([
    ['F', null, null, false],
    ['F', 75, null, true],
    ['F', -1, null, false],
    ['F', -1, 399, false],
    ['F', -1, 400, true],
    ['F', -1, 450.5, false],
    ['F', -1, 1001, false],
    ['F', 75, 1001, true],
    ['G', null, null, false],
    ['G', null, 19, false],
    ['G', null, 20, true],
    ['G', null, 10_001, false],
  ])('a customer "%s" may choose %s with %s €: %s', (tipoPersona, FasciaTaglia, ImportoTaglio, isValid) => {
    const { formGroup } = create(TicketGuid.CanoneMensile, tipoPersona);
    formGroup.patchValue({ FasciaTaglia, ImportoTaglio });
    expect(formGroup.valid).toBe(isValid);
    expect(formGroup.getRawValue()).toEqual({ FasciaTaglia, ImportoTaglio });
  });
});

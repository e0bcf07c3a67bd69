import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Observable, Subject, delayWhen, of, throwError } from 'rxjs';
import { TicketGuid } from '@vesk-back/ticketing/utils/ticket-auto-cfg';
import { QorFormControl } from '@qor/forms/form-control';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { FormConfigurationService } from '../../providers/form-configuration.service';
import { patchStored } from '../../utils/patch-stored';

const named = (...names: string[]) => names.map((name) => ({ id: name, description: name }));
const TOWNS: Record<string, string[]> = { RE: ['Correggio', 'Scandiano'], MO: ['Carpi'] };
const CODES = [
  { id: 'Correggio', description: '42015' },
  { id: 'Carpi', description: '41012' },
];
const SITES = [
  {
    idsede: 81,
    indirizzo: 'Via Roma 1',
    localita: 'Correggio',
    provincia: 'RE',
    cap: '42015',
    iDDUG: 1,
    toponimo: 'Roma',
    civico: '1',
    frazione: 'Fosdondo',
    email: 'a@b.it',
  },
  { idsede: 82, indirizzo: 'Corso Italia', localita: 'Carpi', provincia: 'MO', cap: '41012', iDDUG: 1 },
];
const ADDRESS = {
  Provincia: 'MO',
  Localita: 'Carpi',
  CAP: '41012',
  IDDUG: 1,
  Toponimo: 'Verdi',
  Civico: '5',
};

describe('the form for the billing address', () => {
  const create = (
    postcodes: Observable<typeof CODES> = of(CODES),
    come: Observable<unknown> = of(true),
    getFrazioni: LookupService['getFrazioni'] = () => of(named('Fosdondo')),
  ) => {
    const free = vi.fn((_address: string, { params }: { params: { idSede: number | null } }) =>
      of([12, 13].map((idSede) => ({ idSede, descrizione: `${idSede} of ${params.idSede}` }))),
    );
    const query = (text: string) =>
      of({ data: { sedi: text.includes('idtipiSede: "3"') ? SITES : [...SITES, { idsede: 12 }] } }).pipe(
        delayWhen(() => come),
      );
    TestBed.configureTestingModule({
      providers: [
        { provide: AuthHttpService, useValue: { get: free, query } },
        {
          provide: LookupService,
          useValue: {
            getProvinces: () => of(named('MO', 'RE')),
            getComuni: (province: string) => of(named(...TOWNS[province])),
            getCap: () => postcodes,
            getFrazioni,
            getTipoIndirizzi: () => of([{ id: 1, description: 'Via' }]),
          } satisfies Partial<LookupService>,
        },
      ],
    });
    const isDisabled = new BehaviorSubject(false);
    const { formGroup } = TestBed.inject(FormConfigurationService).get(
      TicketGuid.IndirizzoFatturazione,
      'user',
      { anagrafica: { idAnagrafica: 7 } as never, isDisabled },
    )!;
    const control = (name: string) => formGroup.controls[name] as QorFormControl;
    return {
      formGroup,
      isDisabled,
      control,
      labels: (name: string) =>
        control(name)
          .items()
          .map(({ label }) => label),
      pick: (name: string, value: unknown) => {
        control(name).markAsDirty();
        control(name).setValue(value);
      },
    };
  };

  it('a new address requires sites whose bills are sent there', () => {
    const { control, formGroup, labels, pick } = create();
    formGroup.patchValue(ADDRESS);
    expect(labels('SEDE')).toEqual([
      '81 -  - Via Roma 1 - Correggio',
      '82 -  - Corso Italia - Carpi',
      'Nuova sede',
    ]);
    expect(labels('SediDaAssociare')).toEqual(['12 of null', '13 of null']);
    expect([formGroup.valid, control('SediDaAssociare').isRequired()]).toEqual([false, true]);
    pick('SediDaAssociare', ['12', '13']);
    expect(formGroup.valid).toBe(true);
    expect(formGroup.getRawValue()).toMatchObject({ ...ADDRESS, SEDE: null, SediDaAssociare: '["12","13"]' });
  });

  it('fills in the address of the chosen site, and clears it for a new one', () => {
    const { control, formGroup, labels, pick } = create();
    pick('SEDE', 81);
    expect(formGroup.value).toMatchObject({ CAP: '42015', Civico: '1', Email: 'a@b.it', Toponimo: 'Roma' });
    expect([formGroup.valid, control('SediDaAssociare').isRequired()]).toEqual([true, false]);
    expect(labels('SediDaAssociare')).toEqual(['12 of 81', '13 of 81']);
    pick('SEDE', 82);
    expect(formGroup.value).toMatchObject({
      CAP: '41012',
      Civico: null,
      Email: null,
      Toponimo: 'Corso Italia',
    });
    pick('SEDE', null);
    const nothing = Object.fromEntries(Object.keys(ADDRESS).map((name) => [name, null]));
    expect(formGroup.value).toMatchObject({ ...nothing, Email: null });
    expect(formGroup.valid).toBe(false);
  });

  it('keeps the address of a stored request, also while its lists load', () => {
    const postcodes = new Subject<typeof CODES>();
    const { formGroup, isDisabled, labels } = create(postcodes);
    const stored = { ...ADDRESS, SEDE: 81, SediDaAssociare: '["12"]' };
    formGroup.load(stored);
    formGroup.setReadonly(true);
    formGroup.setReadonly(false);
    postcodes.next(CODES);
    expect(formGroup.getRawValue()).toMatchObject(stored);
    isDisabled.next(true);
    expect(labels('SediDaAssociare').at(-1)).toBe('12 -  -  - ');
  });

  it('keeps the address of a stored request whose site no longer exists, and says so', () => {
    const come = new Subject<void>();
    const { control, formGroup } = create(of(CODES), come);
    patchStored(formGroup, { ...ADDRESS, SEDE: 99, SediDaAssociare: '["12"]' });
    come.next();
    expect(formGroup.value).toMatchObject(ADDRESS);
    expect([control('SEDE').value, control('SEDE').notice()]).toEqual([
      null,
      expect.stringContaining('non è più disponibile'),
    ]);
  });

  it('never overwrites a corrected address with that of its site', () => {
    const come = new Subject<void>();
    const { formGroup } = create(of(CODES), come);
    formGroup.load({ ...ADDRESS, SEDE: 81, Civico: null });
    formGroup.check().subscribe();
    come.next();
    expect(formGroup.value).toMatchObject({ ...ADDRESS, Civico: null });
  });

  it('keeps a stored address that comes after the customer has chosen a site', () => {
    const come = new Subject<void>();
    const { formGroup, pick } = create(of(CODES), come);
    pick('SEDE', 81);
    patchStored(formGroup, { ...ADDRESS, SEDE: 82 });
    come.next();
    expect(formGroup.value).toMatchObject({ ...ADDRESS, SEDE: 82 });
  });

  it('empties the hamlet with its town, also while the hamlets can not be loaded', () => {
    const { formGroup, pick } = create(of(CODES), of(true), () => throwError(() => new Error()));
    formGroup.load({ ...ADDRESS, Frazione: 'Fossoli' });
    pick('CAP', '41012');
    expect(formGroup.value.Frazione).toBe('Fossoli');
    pick('Provincia', 'RE');
    expect(formGroup.value.Frazione).toBeNull();
    pick('SEDE', 81);
    expect(formGroup.value.Frazione).toBe('Fosdondo');
  });

  it('clears town and postcode when another province or town is chosen', () => {
    const { formGroup, labels, pick } = create();
    formGroup.patchValue(ADDRESS);
    pick('Provincia', 'RE');
    expect(formGroup.value).toMatchObject({ Provincia: 'RE', Localita: null, CAP: null });
    expect([labels('Localita'), labels('CAP')]).toEqual([['Correggio', 'Scandiano'], []]);
    pick('Localita', 'Correggio');
    expect(labels('CAP')).toEqual(['42015']);
  });
});

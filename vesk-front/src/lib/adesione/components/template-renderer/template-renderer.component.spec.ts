/*
 * Runs the step renderer against the real enrollment reducer and checks what a customer would see
 * and what ends up in the contract. A test builds an offer, loads it with a contract through store
 * actions and renders a step, then types into the form controls. Results are read from the drawn
 * labels, the controls, the contract in the store, and the recorded actions. The HTTP service is a
 * stub and time is normally faked, so waits before rule changes and requests are stepped through
 * by hand. The fixture, store, action list and stub are shared variables that are set up again
 * before each test.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { startOfToday } from 'date-fns';
import { Subject, of } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { QorFormControl } from '@qor/forms/form-control';
import { QorGridService } from '@qor/grid/grid.service';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import {
  ContractTemplateModel,
  DeviceSize,
  FieldTemplateSettings,
} from '@vesk-common/adesione/models/contract-template';
import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { HttpService } from '@vesk-common/http/http.service';
import { layoutElementFactories as layout } from '@vesk-contracts/helpers/layout-elements';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { FIELDS_SETTINGS } from '../../const/fields-settings';
import { compileFormulas } from '../../helpers/compile-formulas';
import * as actions from '../../stores/adesione-store/adesione.actions';
import { selectModelState } from '../../stores/adesione-store/adesione.selectors';
import { AdesioneStore } from '../../stores/adesione-store/adesione.store';
import { AdesioneTemplateRendererComponent } from './template-renderer.component';

/**
 * The keys are paths of the form "entity.field", such as "EE.Pod". Their order is the order of the
 * rows in the step.
 */
type Step = Record<string, FieldTemplateSettings>;

const { Switch, VolturaTitoloIII } = AdesioneOperazione;
/**
 * Label and value are the same enum value, so a test can type the value directly and no translated
 * text is involved.
 */
const choices = [Switch, VolturaTitoloIII].map((value) => ({ label: value, value }));

/** An offer with these steps. Each field has its own row, and its path as label. */
function offerOf(...steps: Step[]): AdesioneConfig {
  // Shared by all steps: stepOf fills it as a side effect while it builds the rows. A field
  // therefore has one entry for the whole offer, even when several steps use it.
  const settings: ContractTemplateModel['settings'] = {};
  const stepOf = (fields: Step) => {
    const rows = Object.entries(fields).map(([path, ofField]) => {
      const [entity, field] = path.split('.');
      // Spreading the earlier entry keeps the entity's other fields, and works for the first field
      // too, because spreading undefined adds nothing. The label comes before ofField, so a test
      // could still replace it.
      settings[entity] = { ...settings[entity], [field]: { label: path, ...ofField } };
      return layout.row([layout.field({ entity, field })]);
    });
    return layout.step([layout.section(rows)]);
  };
  const template = { layout: steps.map(stepOf), settings, header: { numeroStep: steps.length, utility: [] } };
  // Must run after the steps are mapped, since only then does settings hold the formulas. The
  // result is written into the template itself; nothing is returned to the caller here.
  compileFormulas(template, FIELDS_SETTINGS);
  // Only the parts of the configuration that these tests need are filled in, which is why the cast
  // has to go through unknown. The one empty product can be replaced by a test that needs a
  // product id.
  return { adesione: { adesioneProdotti: [{}] }, template } as unknown as AdesioneConfig;
}

describe('a step of an enrollment', () => {
  // Created once for the whole suite, so its calls and answers would leak from one test to the
  // next without the reset in beforeEach.
  const server = { get: vi.fn() };
  let fixture: ComponentFixture<AdesioneTemplateRendererComponent>;
  let store: Store;
  let dispatched: Action[];

  beforeEach(() => {
    // The clock is faked before the component exists, so that timers it starts run on the fake
    // clock and advanceTimersByTime can reach them.
    vi.useFakeTimers();
    // By default the server answers synchronously with an empty list. Tests that need rows replace
    // this answer before they call begin.
    server.get.mockReset().mockReturnValue(of([]));
    // The reducer is the real one, so tests cover the path from a typed value to the stored
    // contract. FattureService is an empty object: calling a method on it would throw.
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({ adesione: createStateReducer(AdesioneStore) }),
        EffectsModule.forRoot([]),
      ],
      providers: [
        { provide: HttpService, useValue: server },
        { provide: FattureService, useValue: {} },
      ],
    });
    store = TestBed.inject(Store);
    dispatched = [];
    // This subject emits an action after the reducers have handled it. Subscribing before the
    // component is created also records what the component dispatches at its start.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
    fixture = TestBed.createComponent(AdesioneTemplateRendererComponent);
  });
  afterEach(() => vi.useRealTimers());

  // The contract goes in first, then the offer, and the step is rendered last, when both are in
  // the store. Entries in model are added to the contract and can override its defaults.
  const begin = (offer: AdesioneConfig, model: Record<string, object | null> = {}) => {
    store.dispatch(
      new actions.LoadModelSuccess(
        { IdStage: 1, Token: null, Contratto: { IdAdesione: 4, ...model } },
        'current',
      ),
    );
    store.dispatch(new actions.LoadConfigSuccess(offer));
    store.dispatch(new actions.RenderStep(0));
  };
  // Reads the store anew on each call, so a test can compare the contract before and after a
  // change without keeping a subscription.
  const model = () => store.selectSignal(selectModelState)();
  // Looks the control up in the current form each time, because rendering a step can replace the
  // form. Despite the cast, the result is undefined for a path that the form doesn't have.
  const at = (path: string) => fixture.componentInstance['form']()?.get(path) as QorFormControl;
  // Imitates the customer. setValue alone leaves a control pristine, so the control is marked
  // dirty first, and listeners to the new value already see it as typed. Tests on keeping typed
  // values depend on this.
  const type = (path: string, value: unknown) => {
    at(path).markAsDirty();
    at(path).setValue(value);
  };
  // Draws pending changes first, then returns the labels in document order. The asterisk of a
  // required field is removed, so the same expectation works whether or not a field is required.
  const labels = () => {
    fixture.detectChanges();
    const found = (fixture.nativeElement as HTMLElement).querySelectorAll('mat-label, .question');
    return [...found].map(({ textContent }) => textContent?.replace('*', '').trim());
  };

  // Draws once so that the form element exists, fixes its width, and tells the grid to measure
  // again. The property is configurable because a test may call this several times with other
  // widths.
  const labelsAt = (width: number) => {
    fixture.detectChanges();
    const form = (fixture.nativeElement as HTMLElement).querySelector('[class*=vyx-c-]');
    Object.defineProperty(form, 'clientWidth', { value: width, configurable: true });
    TestBed.inject(QorGridService).SizeChanged.next();
    return labels();
  };

  // EE.Fax and the Faxes entity are in the template but must not be drawn, and this must not
  // disturb the fields around them. The comparison also checks the order.
  it('shows the fields of the template, except those that contracts no longer have', () => {
    begin(offerOf({ 'EE.Pod': {}, 'EE.Fax': {}, 'Faxes.Number': {}, 'Info.Operazione': {} }));
    expect(labels()).toEqual(['EE.Pod', 'Info.Operazione']);
  });

  it('shows and hides fields by their rules, and removes hidden ones from the contract', () => {
    const ofTransfer = { hiddenExpressionFormula: `Info.Operazione != '${VolturaTitoloIII}'` };
    begin(
      offerOf({
        'Info.Operazione': { optionsOverride: choices, defaultValue: Switch },
        'Volturato.Cognome': ofTransfer,
        'Volturato.Nome': { ...ofTransfer, defaultValue: 'Ada' },
        'Volturato.Piva': { requiredExpressionFormula: `Info.Operazione == '${VolturaTitoloIII}'` },
        'CoincidenzaSedi.FAT': {},
        // The field's own rule replaces the template's.
        'SedeFatturazione.Civico': { hidden: true },
      }),
      { Volturato: { Cognome: 'Rossi', IdAnagrafica: 7 } },
    );
    // These fields show while the operation is Switch. Piva has a rule only for being required, so
    // it stays visible throughout and merely changes its validity.
    const always = ['Info.Operazione', 'Volturato.Piva', 'CoincidenzaSedi.FAT'];
    vi.advanceTimersByTime(100);
    expect(labels()).toEqual(always);
    expect(at('Volturato.Piva').valid).toBe(true);
    // Cognome is hidden and leaves the contract, while Nome is hidden too but keeps its default
    // value. IdAnagrafica has no field in the template and must survive.
    expect(model()['Volturato']).toEqual({ IdAnagrafica: 7, Nome: 'Ada', Piva: null });

    type('Info.Operazione', VolturaTitoloIII);
    // Formula rules take effect 100 ms after the change: at 99 ms the old fields still show, and
    // one more millisecond brings the new ones.
    vi.advanceTimersByTime(99);
    expect(labels()).toEqual(always);
    vi.advanceTimersByTime(1);
    expect(labels()).toEqual([
      'Info.Operazione',
      'Volturato.Cognome',
      'Volturato.Nome',
      'Volturato.Piva',
      'CoincidenzaSedi.FAT',
    ]);
    expect(at('Volturato.Piva').errors).toEqual({ required: true });

    // No time passes from here on, so the address fields have to react to this answer at once,
    // unlike the formulas above.
    type('CoincidenzaSedi.FAT', 'X');
    expect(labels()).toContain('SedeFatturazione.Civico');
    type('SedeFatturazione.Civico', '12');
    expect(model()['SedeFatturazione']).toEqual({ Civico: '12' });
    type('CoincidenzaSedi.FAT', 'LEG');
    // Civico was the only value of its entity. Once it is hidden, the whole entity disappears from
    // the contract instead of staying behind as an empty object.
    expect(model()['SedeFatturazione']).toBeUndefined();
  });

  it('puts default values into the contract at once', () => {
    // The store freezes its values. A frozen fake date would break the fake clock.
    vi.useRealTimers();
    begin(
      offerOf({
        'CoincidenzaSedi.FAT': { defaultValue: 'X' },
        'SedeFatturazione.Civico': { defaultValue: '' },
        'VolturaTitoloIII.DataLettura': { defaultAsTimestamp: true, defaultValue: new Date(2000, 0, 1) },
        'EE.EnergiaAnno': { defaultValue: 0 },
        'Anagrafica.PrivacyContratto': { defaultValue: false },
        'Anagrafica.PrivacyCommerciale': { defaultValue: false },
      }),
      {
        EE: { EnergiaAnno: 2700 },
        Custom: { taglia: '50' },
        CoincidenzaSedi: { FAT: null },
        Anagrafica: null,
      },
    );
    // A default fills a missing or null value but never replaces a stored one: EnergiaAnno stays
    // 2700, not 0. An empty string becomes null, and a timestamp default becomes today instead of
    // the configured day in 2000. A default of false is kept for PrivacyContratto but becomes null
    // for PrivacyCommerciale. Custom has no field and is left alone.
    expect(model()).toEqual({
      Custom: { taglia: '50' },
      CoincidenzaSedi: { FAT: 'X' },
      SedeFatturazione: { Civico: null },
      VolturaTitoloIII: { DataLettura: startOfToday() },
      EE: { EnergiaAnno: 2700 },
      Anagrafica: { PrivacyContratto: false, PrivacyCommerciale: null },
    });
  });

  it('keeps values of the contract in fields that show because of a default value', () => {
    // Both fields are hidden as long as the fields they depend on are empty. If hiding removed
    // their values before the defaults for Operazione and FAT arrived, ESTATE and 12 would be
    // lost.
    const contract = { AidRighe: { CodicePromozionale: 'ESTATE' }, SedeFatturazione: { Civico: '12' } };
    begin(
      offerOf({
        'AidRighe.CodicePromozionale': { hiddenExpressionFormula: `Info.Operazione != '${Switch}'` },
        'SedeFatturazione.Civico': {},
        'Info.Operazione': { optionsOverride: choices, defaultValue: Switch },
        'CoincidenzaSedi.FAT': { defaultValue: 'X' },
      }),
      contract,
    );
    vi.advanceTimersByTime(100);
    expect(model()).toMatchObject(contract);
  });

  // Each row gives a path, its settings, a typed value and the exact errors expected. Numbers must
  // be whole unless decimals are allowed. With maxValue 0 the value 1 gets only the min error, so
  // 0 sets no upper limit. For a required yes/no field, false counts as an answer only when it is
  // shown as radio buttons.
  it.each<[string, FieldTemplateSettings, unknown, object | null]>([
    ['EE.EnergiaAnno', {}, 1.5, { number: { integer: true } }],
    ['EE.EnergiaAnno', { allowDecimal: true, maxDecimal: 2 }, 1.23, null],
    ['EE.EnergiaAnno', { allowDecimal: true, maxDecimal: 2 }, 1.234, { number: { decimal: true } }],
    ['EE.EnergiaAnno', { maxValue: 0, minValue: 2 }, 1, { min: { min: 2, actual: 1 } }],
    ['SedeLegale.Toponimo', { maxLength: 3 }, 'Roma', { maxlength: { requiredLength: 3, actualLength: 4 } }],
    ['SedeLegale.Toponimo', { required: true }, '', { required: true }],
    ['SedeLegale.Email', {}, 'maria', { email: true }],
    ['AidRighe.ConfermaRecesso', { required: true }, false, { required: true }],
    ['AidRighe.ConfermaRecesso', { required: true, modalitaVisualizzazione: 'RadioButton' }, false, null],
    [
      'Anagrafica.PrivacyContratto',
      { required: true, modalitaVisualizzazione: 'Altro' },
      false,
      { required: true },
    ],
  ])('checks the field %s with the settings %o', (path, settings, value, errors) => {
    begin(offerOf({ [path]: settings }));
    type(path, value);
    expect(at(path).errors).toEqual(errors);
  });

  it('moves the latest possible birth date on when the form stays open overnight', () => {
    // The month index 2 is March, so the clock starts on 1 March 2030 at 22:00. The limit is 18
    // years earlier. Three hours later it is 01:00 on 2 March, and the limit must have moved by
    // one day without a new render of the step.
    vi.setSystemTime(new Date(2030, 2, 1, 22));
    begin(offerOf({ 'ContattoLegale.NascitaData': {} }));
    const latest = () => {
      fixture.detectChanges();
      return (fixture.nativeElement as HTMLElement).querySelector('input')?.max;
    };
    expect(latest()).toBe('2012-03-01');
    vi.advanceTimersByTime(3 * 3600_000);
    expect(latest()).toBe('2012-03-02');
  });

  // Two digits for the year are completed to suit a birth date: 58 gives 1958 and 05 gives 2005. A
  // year typed with four digits is taken as it stands, so 2058 remains 2058. Separators are
  // optional.
  it.each([
    ['15/03/58', 1958],
    ['150358', 1958],
    ['15/03/2058', 2058],
    ['15/03/05', 2005],
  ])('reads the birth date %s in the year %i', (typed, year) => {
    begin(offerOf({ 'ContattoLegale.NascitaData': {} }));
    fixture.detectChanges();
    const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    // Setting the value from code fires no events, so input and change are dispatched by hand, in
    // the order a browser uses when someone types and then leaves the field.
    input.value = typed;
    input.dispatchEvent(new Event('input'));
    input.dispatchEvent(new Event('change'));
    expect(at('ContattoLegale.NascitaData').value).toEqual(new Date(year, 2, 15));
  });

  it('loads the postcodes of the chosen town', () => {
    server.get.mockImplementation((url: string) =>
      of(
        url.includes('/caps')
          ? [{ idCap: '41012', descrizione: '41012' }]
          : [{ id: 'IT|MO|3' }, { id: 'IT|MO|4' }],
      ),
    );
    const asked = () => server.get.mock.calls.filter(([url]) => url.includes('/caps'));
    const offered = () =>
      at('SedeLegale.Cap')
        .items()
        .map(({ label }) => label);
    begin(offerOf({ 'SedeLegale.Luogo': {}, 'SedeLegale.Cap': { required: true } }));
    vi.advanceTimersByTime(1000);
    // Without a town there is nothing to look up, however long the form stays open.
    expect(asked()).toEqual([]);

    // The second town is chosen 200 ms after the first, before the request for the first has gone
    // out. After 250 ms more there is exactly one request, and it uses the last part of the id:
    // IT|MO|4 gives 4.
    type('SedeLegale.Luogo', 'IT|MO|3');
    vi.advanceTimersByTime(200);
    type('SedeLegale.Luogo', 'IT|MO|4');
    vi.advanceTimersByTime(250);
    expect(asked()).toHaveLength(1);
    expect(asked()[0][0]).toContain('geography/comuni/4/caps');
    expect(asked()[0][1].params).toEqual({ idComune: '4' });
    expect(offered()).toEqual(['41012']);

    type('SedeLegale.Cap', '41012');
    // Clearing the town must empty the list and the chosen postcode together; otherwise the
    // contract would keep a postcode that belongs to no town.
    type('SedeLegale.Luogo', null);
    expect(offered()).toEqual([]);
    expect(model()['SedeLegale']).toEqual({ Luogo: null, Cap: null });
  });

  // Each row has a path, the value stored in the contract, and the only row that the server still
  // offers.
  it.each([
    ['Pagamento.IdTipoPagamento', 3, { idtipoPagamento: 4 }],
    ['Pagamento.IdPagamentoFrequenza', 3, { id: 4 }],
    ['SedeLegale.IdDug', 3, { id: 4 }],
    ['SedeLegale.Luogo', 'IT|MO|3', { id: 'IT|MO|4' }],
    ['SedeLegale.Cap', '41012', { idCap: '41013' }],
  ])('drops a choice that its list no longer has: %s', (path, value, row) => {
    const rows = [{ ...row, descrizione: 'Altro', description: 'Altro' }];
    server.get.mockImplementation((url: string) => of(url.includes('tipi-pagamento?') ? [] : rows));
    const [entity, field] = path.split('.');
    const [offered] = Object.values(row);
    // Both values are allowed by the template, so the stored one can be dropped only because the
    // list lacks it. Luogo is there because postcodes need a town. It is repeated in the second
    // spread, which replaces the whole SedeLegale entity, and [field] comes last so that it wins
    // when the field is Luogo itself.
    begin(offerOf({ [path]: { valoriAmmessi: [value, offered] } }), {
      SedeLegale: { Luogo: 'IT|MO|3' },
      ...{ [entity]: { Luogo: 'IT|MO|3', [field]: value } },
    });
    // Long enough for the postcode request, which waits for the town to settle.
    vi.advanceTimersByTime(300);
    expect([at(path).value, at(path).notice()]).toEqual([
      null,
      expect.stringContaining('non è più disponibile'),
    ]);
    type(path, offered);
    expect(at(path).valid).toBe(true);
  });

  it("fills in the server's data about a supply that the customer takes over", () => {
    begin(
      offerOf({
        'Info.Operazione': { optionsOverride: choices },
        'CoincidenzaSedi.pdp1': {},
        'Volturato.CFisc': {},
        'GAS.GasAnno': {},
      }),
      {
        GAS: { Pdr: '01234567890123' },
      },
    );
    const asked = () => dispatched.filter((action) => action instanceof actions.RetrieveVoltureData);
    type('Volturato.CFisc', 'RSSMRA80A01F257H');
    vi.advanceTimersByTime(1000);
    expect(asked()).toEqual([]);

    // No time passes between this choice and the next typed code, so the complete code from before
    // is never sent. The 11 characters that replace it are too few for a look-up; the 16
    // characters after them are enough.
    type('Info.Operazione', VolturaTitoloIII);
    expect(model()['CoincidenzaSedi']).toEqual({ pdp1: 'X' });
    type('Volturato.CFisc', 'RSSMRA80A01');
    vi.advanceTimersByTime(1000);
    expect(asked()).toEqual([]);
    type('Volturato.CFisc', 'BLLMRA80A41F257X');
    vi.advanceTimersByTime(500);
    expect(asked()).toHaveLength(1);
    // The supply number comes from the contract, as the template has no field for Pdr. The X was
    // set by choosing the operation, not by the customer.
    expect(asked()[0]).toMatchObject({
      formValues: { cfisc: 'BLLMRA80A41F257X', pdp: '01234567890123', coincidenzaSedi: 'X' },
    });

    // The answer is merged into the contract, so Pdr stays. EE is ignored because this offer has
    // no field for it.
    store.dispatch(new actions.LoadVoltureData({ GAS: { GasAnno: 900 }, EE: { EnergiaAnno: 3 } }));
    expect(model()).toMatchObject({ GAS: { GasAnno: 900, Pdr: '01234567890123' } });
    expect(model()).not.toHaveProperty('EE');

    // Delivers the same server answer again and returns what the contract then holds. A typed 1200
    // wins over 900, even after the step has been rendered anew. Emptying the field gives up the
    // typed value, so the server's 900 comes in again.
    const lookUp = () => {
      store.dispatch(new actions.LoadVoltureData({ GAS: { GasAnno: 900 } }));
      return model()['GAS']?.['GasAnno'];
    };
    type('GAS.GasAnno', 1200);
    expect(lookUp()).toBe(1200);
    store.dispatch(new actions.RenderStep(0));
    expect(lookUp()).toBe(1200);
    type('GAS.GasAnno', null);
    expect(lookUp()).toBe(900);
  });

  it('keeps only typed values when the customer chooses another supply', () => {
    begin(
      offerOf({
        'CoincidenzaSedi.pdp1': {},
        'EE.Pod': {},
        'EE.EnergiaAnno': {},
        'EE.PotenzaImpegnataLibero': { defaultValue: 3 },
        'SedeFornitura.Toponimo': {},
        'SedeFornitura.Civico': {},
      }),
      { Info: { Operazione: VolturaTitoloIII }, Volturato: { IdAnagrafica: 7 } },
    );
    // Checks the last action, so it also proves that the look-up is sent within 500 ms and carries
    // the new supply number. Here the person taken over is known from the contract's IdAnagrafica
    // instead of a typed CFisc.
    const lookUp = (pod: string) => {
      type('EE.Pod', pod);
      vi.advanceTimersByTime(500);
      expect(dispatched.at(-1)).toMatchObject({ formValues: { pdp: pod } });
    };
    lookUp('IT001E00000001');
    type('SedeFornitura.Civico', '12');
    const EE = { EnergiaAnno: 2700, PotenzaImpegnataLibero: 6 };
    store.dispatch(new actions.LoadVoltureData({ EE, SedeFornitura: { Toponimo: 'Garibaldi' } }));
    type('EE.EnergiaAnno', 1200);
    expect(model()).toMatchObject({
      EE: { PotenzaImpegnataLibero: 6 },
      SedeFornitura: { Toponimo: 'Garibaldi' },
    });

    // The values of the first supply go before the next look-up.
    type('EE.Pod', 'IT001E00000002');
    // Typed values (1200 and 12) stay. Values that came from the server go: PotenzaImpegnataLibero
    // returns from 6 to its default 3, and Toponimo, which has no default, becomes null.
    expect(model()).toMatchObject({
      EE: { EnergiaAnno: 1200, PotenzaImpegnataLibero: 3 },
      SedeFornitura: { Toponimo: null, Civico: '12' },
    });
  });

  it("restores the answer about the supply's address when the customer changes the operation", () => {
    begin(
      offerOf({
        'Info.Operazione': { optionsOverride: choices, defaultValue: Switch },
        'CoincidenzaSedi.pdp1': { defaultValue: 'LEG' },
        'SedeFornitura.Toponimo': {},
      }),
    );
    const addressAnswer = (operation: string) => {
      type('Info.Operazione', operation);
      return at('CoincidenzaSedi.pdp1').value;
    };
    // The array elements are evaluated from left to right, so the operation changes to
    // VolturaTitoloIII and then back. The first forces X, the second brings back the answer from
    // before, here the default LEG. Below, the customer has chosen X, and that is what must
    // return.
    expect([addressAnswer(VolturaTitoloIII), addressAnswer(Switch)]).toEqual(['X', 'LEG']);
    type('CoincidenzaSedi.pdp1', 'X');
    type('SedeFornitura.Toponimo', 'Rossini');
    expect([addressAnswer(VolturaTitoloIII), addressAnswer(Switch)]).toEqual(['X', 'X']);
  });

  it("lets the customer type the supply's address until the server gives it", () => {
    begin(offerOf({ 'CoincidenzaSedi.pdp1': { defaultValue: 'LEG' }, 'SedeFornitura.Toponimo': {} }), {
      Info: { Operazione: VolturaTitoloIII },
    });
    // Returns whether the field is hidden, whether it is read-only, and its value. The operation
    // forces X over the default LEG, yet the field stays open for typing. Once the server knows
    // the street, its spelling replaces the typed one and the field is locked.
    const address = () => {
      fixture.detectChanges();
      const { hidden, readonly, value } = at('SedeFornitura.Toponimo');
      return [hidden(), readonly(), value];
    };
    expect(model()['CoincidenzaSedi']).toEqual({ pdp1: 'X' });
    expect(address()).toEqual([false, false, null]);
    type('SedeFornitura.Toponimo', 'Garibldi');
    store.dispatch(new actions.LoadVoltureData({ SedeFornitura: { Toponimo: 'Garibaldi' } }));
    expect(address()).toEqual([false, true, 'Garibaldi']);
  });

  it('enables the confirmation of a document after its download', () => {
    const offer = offerOf({});
    const element = layout.downloadConfirm();
    // Goes through step and section to the list of rows. The settings below are keyed by the
    // element's generated id, which therefore has to come from the same element object.
    offer.template.layout[0].children[0].children.push(layout.row([element, layout.divider()]));
    offer.template.downloadConfirms = { [element.id]: { required: true, idDownloadSettings: 'terms' } };
    begin(offer);
    const button = () => {
      fixture.detectChanges();
      return (fixture.nativeElement as HTMLElement).querySelector('button');
    };
    expect(button()?.disabled).toBe(true);
    store.dispatch(new actions.ModelValuePatch({ downloads: { terms: true } }));
    expect(button()?.disabled).toBe(false);
    // The download only unlocks the button. The form stays invalid until the customer clicks it,
    // which stores the confirmation under the element's id.
    expect(fixture.componentInstance['form']()?.valid).toBe(false);
    button()?.click();
    expect(fixture.componentInstance['form']()?.valid).toBe(true);
    expect(model()).toEqual({ downloads: { terms: true }, downloadConfirms: { [element.id]: true } });
  });

  it('shows the optional items in the order of the offer', () => {
    const offer = offerOf({ 'VociOpzionali.VociEE': {} });
    // The ids are in descending order on purpose: sorting them by id would put 61 first and fail
    // the match below.
    const vociEE = [62, 61].map((id) => ({ idProdottiVoceCnt: id, descrizione: `Voce ${id}`, valore: id }));
    begin({ ...offer, vociProdotto: { vociEE } }, { VociOpzionali: { VociEE: null } });
    fixture.detectChanges();
    expect((fixture.nativeElement as HTMLElement).textContent).toMatch(/Voce 62.*Voce 61/);
  });

  it('shows a field that must be filled in on every device', () => {
    const hiddenDevices: DeviceSize[] = ['xs'];
    begin(
      offerOf({
        'SedeLegale.Scala': { hiddenDevices },
        'SedeLegale.Civico': { hiddenDevices, required: true },
        'SedeLegale.Piano': { hiddenDevices, required: true, defaultValue: '1' },
      }),
    );
    // At 390 the form counts as xs. Civico shows although it is hidden there, because it is
    // required and empty. Piano is required as well, but its default already fills it, so it may
    // stay hidden.
    expect(labelsAt(390)).toEqual(['SedeLegale.Civico']);
    expect(labelsAt(800)).toEqual(['SedeLegale.Scala', 'SedeLegale.Civico', 'SedeLegale.Piano']);
  });

  it('shows a field that the layout has twice once on each device', () => {
    const required = { required: true };
    const offer = offerOf({ 'EE.Pod': required, 'GAS.Pdr': { ...required, hiddenDevices: ['md'] } });
    // A size of '0' means that this copy isn't drawn on that device.
    const sizes = (xs: string, sm: string, md: string, lg: string) => ({ size: { xs, sm, md, lg } });
    const fieldWith = (entity: string, field: string, size: object) => ({
      ...layout.field({ entity, field }),
      ...size,
    });
    offer.template.layout[0].children[0].children = [
      layout.row([
        fieldWith('EE', 'Pod', sizes('12', '0', '0', '0')),
        fieldWith('EE', 'Pod', sizes('0', '0', '6', '4')),
        fieldWith('GAS', 'Pdr', sizes('12', '12', '6', '0')),
        fieldWith('GAS', 'Pdr', sizes('0', '0', '6', '4')),
      ]),
    ];
    begin(offer);
    // Only the first copies have 12 columns on xs, so that class tells which copy was drawn. At
    // 800 both copies of Pdr have 6 columns, and just the first may appear. Where both copies have
    // '0', as Pod does for sm, the first is drawn, since a required field can't be missing.
    const drawn = [390, 500, 800, 1100].map((width) => {
      expect(labelsAt(width)).toEqual(['EE.Pod', 'GAS.Pdr']);
      const cells = (fixture.nativeElement as HTMLElement).querySelectorAll('[class*=vyx-xs-]');
      return [...cells].map(({ classList }) => (classList.contains('vyx-xs-12') ? 'first' : 'second'));
    });
    expect(drawn).toEqual([
      ['first', 'first'],
      ['first', 'first'],
      ['second', 'first'],
      ['second', 'second'],
    ]);
  });

  it('shows the IBAN until the server says that the payment needs none', () => {
    // A subject lets the test decide when the server answers for product 8, so the state before
    // the answer can be checked. Other requests are answered at once with rows that lack idmetodo.
    const answer = new Subject<unknown>();
    server.get.mockImplementation((url: string) =>
      url.endsWith('tipi-pagamento?idProdotto=8')
        ? answer
        : of([1, 2].map((idtipoPagamento) => ({ idtipoPagamento }))),
    );
    const offer = offerOf({ 'Pagamento.IdTipoPagamento': { defaultValue: 1 }, 'Pagamento.CodiceIBAN': {} });
    offer.template.header.utility = ['GAS'];
    offer.adesione.adesioneProdotti = [{ idProdottoGAS: 8 }];
    begin(offer, { Pagamento: { CodiceIBAN: 'IT60' } });
    expect(labels()).toEqual(['Pagamento.IdTipoPagamento', 'Pagamento.CodiceIBAN']);
    answer.next([1, 2].map((idmetodo) => ({ idtipoPagamento: idmetodo, idmetodo })));
    expect(model()['Pagamento']).toEqual({ IdTipoPagamento: 1, CodiceIBAN: 'IT60' });

    // The second way to pay has another idmetodo. The IBAN is then hidden and also removed from
    // the contract, whereas it was kept while the first was chosen.
    type('Pagamento.IdTipoPagamento', 2);
    expect(labels()).toEqual(['Pagamento.IdTipoPagamento']);
    expect(model()['Pagamento']).toEqual({ IdTipoPagamento: 2 });
  });

  /** An offer with these steps. The customer can register a card on each of them. */
  const offerWithCard = (...steps: Step[]) => {
    const offer = offerOf(...steps);
    const element = layout.activateRecurringPayment();
    // The same element goes into each step, so one settings entry and one control path serve the
    // whole offer.
    offer.template.layout.forEach(({ children }) => children[0].children.push(layout.row([element])));
    offer.template.activateRecurringPayments = { [element.id]: { label: 'Registra la carta' } };
    offer.template.header.utility = ['GAS'];
    offer.adesione.adesioneProdotti = [{ idProdottoGAS: 8 }];
    return { offer, path: `activateRecurringPayments.${element.id}` };
  };

  it.each([
    [null, false],
    ['registered for the twin offer', true],
  ])(
    'requires a card for a recurring payment that was chosen on another step: %s',
    (CartaDiCredito, isThere) => {
      server.get.mockReturnValue(of([{ idtipoPagamento: 2, isRecurrent: 1 }]));
      const { offer, path } = offerWithCard({}, { 'Pagamento.ConfermaPagamentoRicorrente': {} }, {});
      begin(offer, {
        Pagamento: { IdTipoPagamento: 2, CartaDiCredito, ConfermaPagamentoRicorrente: true },
      });
      const cardOn = (step: number) => {
        store.dispatch(new actions.RenderStep(step));
        return at(path);
      };
      // The customer consents on the second step.
      expect([0, 1, 2].map((step) => cardOn(step).hidden())).toEqual([true, false, false]);
      const card = cardOn(2);
      expect(card.valid).toBe(isThere);
      // Changes the contract directly, not through a field, and the card must still react. The
      // server's list has no recurring payment with the id 3.
      store.dispatch(new actions.ModelValuePatch({ Pagamento: { IdTipoPagamento: 3 } }));
      expect(card.hidden()).toBe(true);
    },
  );

  it('requires the consent again when the customer returns to the card after another way to pay', () => {
    server.get.mockReturnValue(
      of([
        { idtipoPagamento: 2, isRecurrent: 1 },
        { idtipoPagamento: 3, isRecurrent: 0 },
      ]),
    );
    const fields = { 'Pagamento.IdTipoPagamento': {}, 'Pagamento.ConfermaPagamentoRicorrente': {} };
    const { offer, path } = offerWithCard(fields);
    begin(offer, { Pagamento: { IdTipoPagamento: 2 } });
    // The step is rendered only once in this test, so this control stays the current one and can
    // be kept.
    const card = at(path);
    const isRegistered = () => {
      fixture.detectChanges();
      const { textContent } = fixture.nativeElement as HTMLElement;
      return [card.valid, textContent?.includes('La carta è registrata')];
    };

    type('Pagamento.ConfermaPagamentoRicorrente', true);
    store.dispatch(
      new actions.RegisterCreditCardSuccess({ codTrans: '7', esitoPagamento: '1', esito: 'OK' }),
    );
    card.setValue(true);
    expect(isRegistered()).toEqual([true, true]);
    // Going to another way to pay and back takes away the consent but not the registration. The
    // card is invalid until the customer consents again, and then it counts as registered without
    // a second registration.
    type('Pagamento.IdTipoPagamento', 3);
    type('Pagamento.IdTipoPagamento', 2);
    expect(isRegistered()).toEqual([false, false]);
    type('Pagamento.ConfermaPagamentoRicorrente', true);
    expect(isRegistered()).toEqual([true, true]);
  });

  it("reports a step that it can't build, and draws the next one", () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    const offer = offerOf({ 'EE.Pod': {} }, { 'GAS.Pdr': {} });
    // Set after offerOf has compiled the formulas, so that only rendering the first step meets the
    // null entry.
    offer.template.settings['EE'] = null;
    begin(offer);
    expect(dispatched.at(-1)).toBeInstanceOf(actions.RenderStepError);
    expect(log).toHaveBeenCalled();
    // The failure must not end the handling of later steps: the second one is still drawn.
    store.dispatch(new actions.RenderStep(1));
    expect(labels()).toEqual(['GAS.Pdr']);
  });
});

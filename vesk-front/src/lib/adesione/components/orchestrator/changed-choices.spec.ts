/*
 * Replays a customer who changes choices in the contract form, and expects the server to end up
 * with the same contract as from a customer who made the final choices directly. Each case names
 * an offer and two lists of moves, which contractAfter plays against the real orchestrator
 * component, store and effects, while a fake HttpBackend answers. The shared variables carry the
 * state: the test sets offer before any replay, the fake server keeps the posted contract in
 * saved, and fixture is the open page. The clock is fake, so an answer arrives when a move lets
 * time pass.
 */
import { HttpBackend, HttpRequest, HttpResponse, provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { map, timer } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { QorFormControl } from '@qor/forms/form-control';
import { ContractTemplateModel, FieldTemplateSettings } from '@vesk-common/adesione/models/contract-template';
import { AdesioneOperazione } from '@vesk-common/enums/contratto/operazione';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { layoutElementFactories as layout } from '@vesk-contracts/helpers/layout-elements';
import { ContrattoAdesione } from '../../stores/adesione-store/adesione.models';
import { AdesioneEffects } from '../../stores/adesione-store/adesione.effects';
import { AdesioneStore } from '../../stores/adesione-store/adesione.store';
import { AdesioneTemplateRendererComponent } from '../template-renderer/template-renderer.component';
import { AdesioneOrchestratorComponent } from './adesione-orchestrator.component';

type Step = Record<string, FieldTemplateSettings>;
/** The customer fills in a field, presses a button, reloads the page, or waits until a supply has been looked up. */
type Move = readonly [path: string, value: unknown] | 'Avanti' | 'Indietro' | 'reload' | 'wait';

const { Switch, VolturaTitoloIII } = AdesioneOperazione;
const [POD, OTHER_POD, PDR] = ['IT001E00000001', 'IT001E00000002', '01234567890123'];

/** The server knows these supplies. */
const SUPPLIES: Record<string, object> = {
  [POD]: { puntoEnergia: { energiaAnno: 2700 }, sedeFornitura: addressIn('Garibaldi', '41012') },
  [OTHER_POD]: { puntoEnergia: { energiaAnno: 1900 }, sedeFornitura: addressIn('Mazzini', '41013') },
  [PDR]: { puntoGas: { gasAnno: 900 }, sedeFornitura: addressIn('Garibaldi', '41012') },
};

/**
 * The town number is derived from the CAP so that the lookups in SERVER agree with it: '41012'
 * gives idComune 12, and the list of CAPs for town 12 gives 41000 + 12, which is '41012' again.
 */
function addressIn(toponimo: string, cap: string) {
  return { nazione: 'IT', provincia: 'MO', idComune: Number(cap) - 41000, cap, toponimo, civico: null };
}

/**
 * The first pattern that matches a URL wins, and its capture groups reach the answer. A code that
 * is not in SUPPLIES, such as the half-typed 'IT', gets esito false and no supply data.
 */
const SERVER: [call: RegExp, answer: (call: RegExpMatchArray) => unknown][] = [
  [/idstage-generate/, () => ({ IdStage: 9, Token: 't' })],
  [/contracts-recovery/, () => ({ sendEmail: false })],
  [/info-volturato\?pdp=(\w+)/, ([, pdp]) => ({ esito: pdp in SUPPLIES, ...SUPPLIES[pdp] })],
  [/pdp-is-volturabile/, () => ({ esito: true })],
  [/check-exists/, () => ({ exists: false })],
  [/codice-fiscale/, () => ({ valid: true })],
  [/comuni\/(\d+)\/caps/, ([, town]) => [{ idCap: String(41000 + Number(town)), descrizione: 'CAP' }]],
  [/comuni\?nome=(\d+)/, ([, town]) => [{ id: `IT|MO|${town}`, descrizione: 'Modena' }]],
];

const required = { required: true };
const operation: Step = {
  'Info.Operazione': {
    optionsOverride: [Switch, VolturaTitoloIII].map((value) => ({ label: value, value })),
  },
};
const electricity: Step = { 'Volturato.CFisc': {}, 'EE.Pod': {}, 'EE.EnergiaAnno': {} };
const gas: Step = { 'Volturato.CFisc': {}, 'GAS.Pdr': {}, 'GAS.GasAnno': {} };
/**
 * Civico is not required, in line with the null civico that addressIn returns.
 */
const address: Step = {
  'CoincidenzaSedi.pdp1': { defaultValue: 'LEG' },
  'SedeFornitura.Luogo': required,
  'SedeFornitura.Cap': required,
  'SedeFornitura.Toponimo': required,
  'SedeFornitura.Civico': {},
};

/**
 * Each array element is one page of the form. Where Pod, EnergiaAnno and the address sit on
 * different pages, the cases can go on, or step back, between typing a code and seeing what was
 * looked up for it.
 */
const OFFERS: Record<string, Step[]> = {
  electricity: [
    { ...operation, 'SedeLegale.Toponimo': {} },
    { ...electricity, ...address },
  ],
  'electricity, then its address': [
    operation,
    { 'Volturato.CFisc': {}, 'EE.Pod': {} },
    { 'EE.EnergiaAnno': {}, ...address },
  ],
  'both supplies': [operation, { ...electricity, 'GAS.Pdr': {}, ...address }],
  'gas, then electricity': [operation, { ...gas, ...address }, { 'EE.Pod': {}, 'EE.EnergiaAnno': {} }],
  billing: [
    operation,
    {
      'CoincidenzaSedi.FAT': {
        defaultValue: 'LEG',
        hiddenExpressionFormula: `Info.Operazione == '${VolturaTitoloIII}'`,
      },
      'SedeFatturazione.Toponimo': {},
      'EE.EnergiaAnno': {},
    },
  ],
  'with a default consumption': [{ 'EE.EnergiaAnno': { defaultValue: 2000 } }, { 'EE.Pod': {} }],
};

/**
 * Turns the short notation into a template: 'EE.Pod' becomes a layout field with entity EE and
 * field Pod, plus an entry in settings. The settings fill up as a side effect while the layout is
 * mapped.
 */
function offerOf(steps: Step[]) {
  const settings: ContractTemplateModel['settings'] = {};
  const stepOf = (fields: Step) => {
    const rows = Object.entries(fields).map(([path, ofField]) => {
      const [entity, field] = path.split('.');
      // The inner spread keeps the fields that earlier paths added to the same entity, also from
      // another step. Options from the offer come last, so they override the defaults.
      settings[entity] = { ...settings[entity], [field]: { used: true, label: path, ...ofField } };
      return layout.row([layout.field({ entity, field })]);
    });
    return layout.step([layout.section(rows)]);
  };
  // An empty step is appended, so 'Avanti' on the last page with fields still has a page to go to.
  // An offer with two steps therefore has numeroStep 3.
  const template = {
    layout: [...steps, {}].map(stepOf),
    settings,
    header: { numeroStep: steps.length + 1, utility: [] },
  };
  return { adesione: { idAdesione: 4, token: 'a', adesioneProdotti: [{}] }, template };
}

/** The server names each field of the offer. Fields and entities without a value are null. */
function withNulls(contract: ContrattoAdesione, { template }: ReturnType<typeof offerOf>) {
  // For the offer "electricity", a saved EE with just a Pod comes back as that Pod plus
  // EnergiaAnno null, and an entity that was never saved comes back as null. Saved values are
  // spread after the nulls and so survive.
  const unset = Object.entries(template.settings).map(([entity, fields]) => [
    entity,
    contract[entity]
      ? { ...Object.fromEntries(Object.keys(fields!).map((field) => [field, null])), ...contract[entity] }
      : null,
  ]);
  return { ...contract, ...Object.fromEntries(unset) };
}

describe('a contract in which the customer changed choices', () => {
  let offer: ReturnType<typeof offerOf>;
  let saved: ContrattoAdesione;
  let fixture: ComponentFixture<AdesioneOrchestratorComponent>;

  // The offer and the contract are matched before the SERVER table. The contract pattern accepts
  // the URL with or without the stage id 9, but no longer path. Calls that nothing matches get an
  // empty list.
  function answer({ body, method, urlWithParams }: HttpRequest<ContrattoAdesione>): unknown {
    if (urlWithParams.includes('contracts/tokens/')) {
      return offer;
    }
    if (/contratto(\/9)?(\?|$)/.test(urlWithParams)) {
      // The JSON copy separates saved from the objects of the app, so later edits in the form
      // cannot change it. Requests with another method read the last posted contract.
      saved = method === 'POST' ? JSON.parse(JSON.stringify(body)) : saved;
      return { IdStage: 9, Token: 't', Contratto: withNulls(saved, offer) };
    }
    const [call, reply] = SERVER.find(([call]) => call.test(urlWithParams)) ?? [/.*/, () => []];
    return reply(call.exec(urlWithParams)!);
  }

  beforeEach(() => {
    vi.useFakeTimers();
    // The answer is computed after the 200 ms, not when the request starts. A request that is
    // cancelled earlier therefore never changes saved.
    const handle = (request: HttpRequest<ContrattoAdesione>) =>
      timer(200).pipe(map(() => new HttpResponse({ body: answer(request) })));
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({
          adesione: createStateReducer(AdesioneStore),
          moduli: () => ({ loading: false, loaded: true, moduli: {} }),
        }),
        EffectsModule.forRoot([AdesioneEffects]),
      ],
      providers: [
        provideHttpClient(),
        { provide: APP_CONFIG, useValue: { apiEndpoint: 'https://server/' } },
        { provide: HttpBackend, useValue: { handle } },
      ],
    });
  });
  afterEach(() => vi.useRealTimers());

  // Advances in rounds of 300 ms, longer than the 200 ms of an answer, and renders after each
  // round so that follow-up requests can start. 900 ms are three rounds; a remainder is rounded up
  // to a full round. Dynamic imports are awaited separately because the fake clock does not drive
  // them.
  async function pass(milliseconds: number) {
    for (let passed = 0; passed < milliseconds; passed += 300) {
      await vi.dynamicImportSettled();
      await vi.advanceTimersByTimeAsync(300);
      fixture.detectChanges();
    }
  }

  async function open() {
    fixture = TestBed.createComponent(AdesioneOrchestratorComponent);
    fixture.componentRef.setInput('tokenAcceptanceMode', 'ALL');
    fixture.detectChanges();
    await pass(900);
  }

  // Setting a field lets no time pass, so the next move can come before a lookup is answered.
  // Buttons, 'wait' and 'reload' do advance the clock. A reload keeps the session storage and the
  // URL.
  async function make(move: Move) {
    if (move === 'wait') {
      await pass(3000);
    } else if (move === 'reload') {
      fixture.destroy();
      await open();
    } else if (typeof move === 'string') {
      const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
      [...buttons].find(({ textContent }) => textContent?.includes(move))!.click();
      await pass(1200);
    } else {
      const [path, value] = move;
      const renderer = fixture.debugElement.query(By.directive(AdesioneTemplateRendererComponent));
      const control = renderer.componentInstance.form().get(path) as QorFormControl;
      // setValue from code leaves a control pristine, unlike typing. Marking it dirty first means
      // that listeners to the new value already see a field that the customer edited.
      control.markAsDirty();
      control.setValue(value);
    }
  }

  /** The contract that the server has after these moves. */
  async function contractAfter(moves: readonly Move[]): Promise<ContrattoAdesione> {
    // Resets the URL and the session storage, so the second replay of a test does not pick up the
    // session of the first.
    history.replaceState(null, '', '?token=a');
    sessionStorage.clear();
    await open();
    for (const move of moves) {
      await make(move);
    }
    fixture.destroy();
    return saved;
  }

  const takeOver: Move = ['Info.Operazione', VolturaTitoloIII];
  const switchOver: Move = ['Info.Operazione', Switch];
  const holder: Move = ['Volturato.CFisc', 'BLLMRA80A41F257X'];
  const pod: Move = ['EE.Pod', POD];
  const otherPod: Move = ['EE.Pod', OTHER_POD];
  const pdr: Move = ['GAS.Pdr', PDR];
  const home: Move = ['SedeLegale.Toponimo', 'Garibaldi'];
  const atHome: Move = ['CoincidenzaSedi.pdp1', 'LEG'];
  // Passes the second and third page of "electricity, then its address", with time for lookups
  // before each 'Avanti'.
  const twoSteps: Move[] = ['wait', 'Avanti', 'wait', 'Avanti'];
  const billsElsewhere: Move[] = [
    switchOver,
    'Avanti',
    ['CoincidenzaSedi.FAT', 'X'],
    ['SedeFatturazione.Toponimo', 'Rossini'],
  ];
  // The addresses of POD and OTHER_POD in SUPPLIES, under the field names of the contract.
  const [garibaldi, mazzini] = [
    { Toponimo: 'Garibaldi', Cap: '41012' },
    { Toponimo: 'Mazzini', Cap: '41013' },
  ];

  // Ends while the lookup of the code is still unanswered; found adds the wait for it.
  const typed: Move[] = [takeOver, 'Avanti', holder, pod];
  const found: Move[] = [...typed, 'wait'];

  // The columns are the offer, the test title, the detour, the direct way to the same final
  // choices, and values that the contract must contain. For example, a typed consumption of 1200
  // must outlive a corrected code although the supply of OTHER_POD has 1900, while the address
  // must follow the new code to Mazzini.
  it.each<[offer: string, what: string, moves: Move[], direct: Move[], content: ContrattoAdesione]>([
    [
      'electricity',
      'types the code of a supply at home again',
      [home, ...typed, atHome, 'wait', ['EE.Pod', 'IT'], 'wait', pod, 'wait', 'Avanti'],
      [home, takeOver, 'Avanti', holder, atHome, pod, 'wait', 'Avanti'],
      { SedeLegale: { Toponimo: 'Garibaldi' }, EE: { Pod: POD, EnergiaAnno: 2700 } },
    ],
    [
      'electricity',
      'corrects the code after typing the consumption',
      [...found, ['EE.EnergiaAnno', 1200], otherPod, 'Avanti', 'wait', 'Avanti'],
      [takeOver, 'Avanti', holder, otherPod, ['EE.EnergiaAnno', 1200], 'wait', 'Avanti'],
      { EE: { Pod: OTHER_POD, EnergiaAnno: 1200 }, SedeFornitura: mazzini },
    ],
    [
      'electricity',
      'changes the operation back and forth',
      [...found, 'Indietro', switchOver, 'Avanti', 'Indietro', takeOver, 'Avanti', 'Avanti'],
      [...found, 'Avanti'],
      { EE: { Pod: POD, EnergiaAnno: 2700 }, SedeFornitura: garibaldi },
    ],
    [
      'electricity',
      'takes over no supply after all',
      [...found, 'Indietro', switchOver, 'Avanti', 'Avanti'],
      [switchOver, 'Avanti', holder, pod, 'Avanti'],
      { EE: { Pod: POD, EnergiaAnno: null }, CoincidenzaSedi: { pdp1: 'LEG' } },
    ],
    [
      'electricity',
      'takes over a supply after all',
      [switchOver, 'Avanti', 'Indietro', takeOver, 'Avanti', holder, pod, 'wait', 'Avanti'],
      [...found, 'Avanti'],
      { EE: { Pod: POD }, CoincidenzaSedi: { pdp1: 'X' }, SedeFornitura: garibaldi },
    ],
    [
      'electricity, then its address',
      'goes on before the answer',
      [...typed, 'Avanti', 'Avanti', 'wait', 'Avanti'],
      [...found, 'Avanti', 'wait', 'Avanti'],
      { EE: { Pod: POD, EnergiaAnno: 2700 }, SedeFornitura: garibaldi },
    ],
    [
      'electricity, then its address',
      'corrects the code after a step back',
      [...typed, 'Avanti', 'wait', 'Indietro', otherPod, 'Avanti', 'Avanti', 'wait', 'Avanti'],
      [takeOver, 'Avanti', holder, otherPod, ...twoSteps],
      { EE: { Pod: OTHER_POD, EnergiaAnno: 1900 }, SedeFornitura: mazzini },
    ],
    [
      'electricity, then its address',
      'corrects the code after saving the address, and reloads the page',
      [...found, 'Avanti', 'wait', 'Avanti', 'Indietro', 'Indietro', otherPod, 'reload', ...twoSteps],
      [takeOver, 'Avanti', holder, otherPod, ...twoSteps],
      { EE: { Pod: OTHER_POD, EnergiaAnno: 1900 }, SedeFornitura: mazzini },
    ],
    [
      'both supplies',
      'corrects one of two codes',
      [...found, pdr, otherPod, 'Avanti', 'wait', 'Avanti'],
      [takeOver, 'Avanti', holder, otherPod, 'wait', pdr, 'Avanti'],
      { EE: { Pod: OTHER_POD, EnergiaAnno: 1900 }, SedeFornitura: mazzini },
    ],
    [
      'gas, then electricity',
      'types the second code in two parts',
      [takeOver, 'Avanti', holder, pdr, 'wait', 'Avanti', ['EE.Pod', 'IT'], 'wait', pod, 'wait', 'Avanti'],
      [takeOver, 'Avanti', holder, pdr, 'wait', 'Avanti', pod, 'wait', 'Avanti'],
      { GAS: { Pdr: PDR, GasAnno: 900 }, EE: { Pod: POD, EnergiaAnno: 2700 }, SedeFornitura: garibaldi },
    ],
    [
      'billing',
      'takes over a supply after typing an address for bills',
      [...billsElsewhere, 'Avanti', 'Indietro', 'Indietro', takeOver, 'Avanti', 'Avanti'],
      [takeOver, 'Avanti', 'Avanti'],
      { CoincidenzaSedi: { FAT: 'LEG' } },
    ],
    [
      'billing',
      'types an address for bills, takes over a supply, and reloads the page',
      [...billsElsewhere, 'Indietro', takeOver, 'reload', 'Avanti', 'Avanti'],
      [takeOver, 'Avanti', 'Avanti'],
      { CoincidenzaSedi: { FAT: 'LEG' } },
    ],
    [
      'with a default consumption',
      'empties it, and steps back',
      [['EE.EnergiaAnno', null], 'Avanti', 'Indietro', 'Avanti', 'Avanti'],
      [['EE.EnergiaAnno', null], 'Avanti', 'Avanti'],
      { EE: { EnergiaAnno: null } },
    ],
  ])('offer "%s": the customer %s', async (name, _, moves, direct, content) => {
    offer = offerOf(OFFERS[name]);
    const contract = await contractAfter(moves);
    // The listed values guard against both replays being wrong in the same way, which the
    // comparison below would not notice.
    expect(contract).toMatchObject(content);
    // Compares the whole contract, including leftovers from abandoned choices. The first result
    // stays intact during the second replay because each post stores a new object in saved.
    expect(contract).toEqual(await contractAfter(direct));
  });
});

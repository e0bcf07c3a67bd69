/*
 * Drives the template designer through its public methods and compares the resulting template in
 * its store. The modules and the server's answers are subjects, so a test decides when and in what
 * order they arrive; failed module loads and late answers are played through that way. The store
 * is updated synchronously, so `template()` can be read right after a call. Four fields are
 * registered: the EE header excludes `GAS.Pdr`, and `Pagamento.Carica` needs the module
 * `fen-hvc-x-024`, which leaves `EE.Pod` and `Pagamento.CartaDiCredito` as the usual result.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Subject } from 'rxjs';
import { ContractTemplateModel } from '@vesk-common/adesione/models/contract-template';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { layoutElementFactories } from '../helpers/layout-elements';
import { ContractTemplateService } from './contract-template.service';
import { registerSettingsFactory } from './settings-factories';
import { TemplatesRepository } from './templates.repository';

const HEADER = { template: 'luce', numeroStep: 3, tipoPersona: 'F', utility: ['EE'], operazione: [] };
const POD = { used: false, label: 'POD', description: 'POD' };
const CHARGE = { used: false, label: 'Scelta carica', description: 'Scelta carica' };

describe('ContractTemplateService', () => {
  const moduli$ = new BehaviorSubject<ModuliKeys | null>({});
  let replies: Record<string, Subject<ContractTemplateModel>>;
  let designer: ContractTemplateService;

  beforeAll(() => {
    registerSettingsFactory('EE', 'Pod', {});
    registerSettingsFactory('GAS', 'Pdr', {});
    registerSettingsFactory('Pagamento', 'Carica', {});
    registerSettingsFactory('Pagamento', 'CartaDiCredito', {});
  });

  beforeEach(() => {
    // The answers are new subjects for each test. The shared `moduli$` outlives the tests and is
    // therefore set back to no modules before a service follows it.
    replies = { luce: new Subject(), gas: new Subject() };
    moduli$.next({});
    TestBed.configureTestingModule({
      providers: [
        ContractTemplateService,
        { provide: ModuliService, useValue: { getModuli: () => moduli$ } },
        { provide: TemplatesRepository, useValue: { get: (name: string) => replies[name] } },
      ],
    });
    designer = TestBed.inject(ContractTemplateService);
  });

  const template = () => designer.state$.snapshot;
  /** The layout by step, section and row, with each element as its field or type. */
  const layoutNames = () =>
    template()?.layout.map((step) =>
      step.children.map((section) =>
        section.children.map((row) =>
          row.children.map((element) => ('field' in element ? element.field : element.type)),
        ),
      ),
    );

  it('starts a template with the number of steps in the header, and without the header itself', () => {
    designer.initTemplateData(HEADER);
    expect(template()).toEqual({
      layout: [1, 2, 3].map(() => ({ type: 'step', children: [] })),
      settings: { EE: { Pod: POD }, Pagamento: { CartaDiCredito: { used: false } } },
      downloads: {},
      downloadConfirms: {},
      uploads: {},
      activateRecurringPayments: {},
      offerSummarys: {},
    });
  });

  // Null is let through here because the template has no settings yet; with settings it is held
  // back, as the next test shows.
  it('starts a template also while the modules could not be loaded', () => {
    moduli$.next(null);
    designer.initTemplateData(HEADER);
    expect(layoutNames()).toEqual([[], [], []]);
    moduli$.next({ 'fen-hvc-x-024': true });
    expect(template()?.settings['Pagamento']).toEqual({ CartaDiCredito: { used: false }, Carica: CHARGE });
  });

  it('removes fields that the template may not use from its layout and settings', () => {
    const { step, section, row, field, upload } = layoutElementFactories;
    const pdr = () => field({ entity: 'GAS', field: 'Pdr' });
    const old = () => field({ entity: 'EE', field: 'Old' });
    const pod = field({ entity: 'EE', field: 'Pod' });
    const loaded = {
      header: HEADER,
      layout: [step([section([row([pdr(), pdr(), pod, old(), old(), upload()])])])],
      settings: { EE: { Pod: { used: true, label: 'Punto' }, Old: {} }, GAS: { Pdr: {} } },
    };
    moduli$.next(null);
    designer.loadTemplateData('luce');
    replies['luce'].next(loaded);
    // The modules could not be loaded.
    expect(template()).toEqual(loaded);

    // `Pdr` goes with its whole entity and `Old` as a single field, both occurrences of each.
    // `Pod` keeps its own label 'Punto', because the defaults don't overwrite existing settings.
    moduli$.next({});
    expect(layoutNames()).toEqual([[[['Pod', 'upload']]]]);
    expect(template()?.settings).toEqual({
      EE: { Pod: { used: true, label: 'Punto' } },
      Pagamento: { CartaDiCredito: { used: false } },
    });
    // The service works on a copy, so the object that the server delivered is unchanged.
    expect(loaded.settings.GAS).toEqual({ Pdr: {} });

    moduli$.next({ 'fen-hvc-x-024': true });
    expect(template()?.settings['Pagamento']).toEqual({ CartaDiCredito: { used: false }, Carica: CHARGE });
  });

  it('ignores late answers for another template, and the header that was set before', () => {
    designer.initTemplateData({ ...HEADER, utility: ['GAS'] });
    designer.loadTemplateData('gas');
    designer.loadTemplateData('luce');
    replies['luce'].next({ header: HEADER, layout: [], settings: {} });
    // This answer comes after `luce` was requested, so its subscription has ended and nothing
    // takes it up.
    replies['gas'].next({ header: { ...HEADER, template: 'gas' }, layout: [], settings: {} });
    // Another emission would bring `GAS` back if the header from `initTemplateData` were still
    // followed.
    moduli$.next({});
    expect(designer.getTemplateHeader()).toEqual(HEADER);
    expect(Object.keys(template()?.settings ?? {})).toEqual(['EE', 'Pagamento']);
  });

  it('adds, moves and removes elements together with their settings', () => {
    designer.initTemplateData(HEADER);
    const pod = { entity: 'EE', field: 'Pod' };
    designer.addTemplateField('field', pod, 0);
    // The indices are step, section, row and position: `download` goes before `Pod` in the same
    // row. The divider below names no row and gets a new one.
    designer.addTemplateField('download', { type: 'download' }, 0, 0, 0, 0);
    designer.addTemplateField('divider', { type: 'divider' }, 0, 0);
    expect(layoutNames()).toEqual([[[['download', 'Pod'], ['divider']]], [], []]);
    const download = template()?.layout[0].children[0].children[0].children[0];
    expect(template()?.downloads).toEqual({ [download && 'id' in download ? download.id : '']: {} });
    expect(template()?.settings['EE']).toEqual({ Pod: { ...POD, used: true } });
    expect(template()).not.toHaveProperty('dividers');

    // `Pod` goes from row 0, position 1 to the start of row 1; then row 0, which holds `download`,
    // moves below it.
    designer.moveTemplateField(0, 0, 0, 1, 0, 1, 0);
    designer.moveTemplateRow(0, 0, 0, 1);
    expect(layoutNames()?.[0]).toEqual([[['Pod', 'divider'], ['download']]]);
    // Without a target the field gets a new section at the end, which the next line moves to the
    // front.
    designer.moveTemplateField(0, 0, 0, 0, null, null, null);
    designer.moveTemplateSection(0, 1, 0);
    expect(layoutNames()?.[0]).toEqual([[['Pod']], [['divider'], ['download']]]);

    // Emptied rows and sections stay. The settings of `download` are dropped, while those of `Pod`
    // only go back to unused.
    designer.removeTemplateField(layoutElementFactories.field(pod), 0, 0, 0, 0);
    designer.removeTemplateField(download as never, 0, 1, 1, 0);
    expect(layoutNames()?.[0]).toEqual([[[]], [['divider'], []]]);
    expect(template()).toMatchObject({ downloads: {}, settings: { EE: { Pod: POD } } });
    expect(designer.addTemplateRow(1)).toBe(0);
    expect(layoutNames()?.[1]).toEqual([[[]]]);
  });

  // The second call still replaces the field's settings as a whole; null leaves only the validity
  // alone.
  it('keeps the validity when the new one is null', () => {
    designer.initTemplateData(HEADER);
    designer.setFieldSettings('EE', 'Pod', { used: true }, 'valid');
    designer.setFieldSettings('EE', 'Pod', { used: false }, null);
    expect(designer.state$.validity).toBe('valid');
    expect(template()?.settings['EE']).toEqual({ Pod: { used: false } });
  });
});

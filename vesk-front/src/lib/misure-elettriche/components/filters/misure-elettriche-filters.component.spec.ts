import { TestBed } from '@angular/core/testing';
import { Observable, of } from 'rxjs';
import { MisureFilters, MisureFiltersConfig, MisureFiltersPeriod } from '../../models/misure';
import { MisureElettricheFiltersComponent } from './misure-elettriche-filters.component';

const SOURCES = [{ idConfig: 7, descrizione: 'Distributore' }];
const SITES = [
  { idSede: 1, idAnagrafica: 5, pod: 'IT1' },
  { idSede: 2, idAnagrafica: 5, pod: 'IT2' },
];

describe('the filters of measures', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 4, 31, 10, 20), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  async function draw(config: MisureFiltersConfig) {
    const fixture = TestBed.createComponent(MisureElettricheFiltersComponent);
    fixture.componentRef.setInput('sedi$', SITES);
    fixture.componentRef.setInput('filtersConfig$', config);
    await fixture.whenStable();
    return fixture;
  }

  type Config = MisureFiltersConfig | Observable<MisureFiltersConfig>;
  const asRecord = (config: MisureFiltersConfig): Config => config;
  const asStream = (config: MisureFiltersConfig): Config => of(config);

  it.each([
    [MisureFiltersPeriod.DAYS, asRecord, 3, new Date(2024, 2, 2), new Date(2024, 4, 31, 10, 20)],
    [MisureFiltersPeriod.MONTHS, asRecord, 1, new Date(2024, 3, 1), new Date(2024, 4, 31, 23, 59, 59, 999)],
    [MisureFiltersPeriod.MONTHS, asStream, 1, new Date(2024, 3, 1), new Date(2024, 4, 31, 23, 59, 59, 999)],
  ])('begin with a period of %s for %o', async (period, given, monthsBehind, dal, al) => {
    const fixture = TestBed.createComponent(MisureElettricheFiltersComponent);
    const applied: MisureFilters[] = [];
    fixture.componentInstance.filtersApply.subscribe((filters) => applied.push(filters));
    const set = (config: MisureFiltersConfig) =>
      fixture.componentRef.setInput('filtersConfig$', given(config));
    fixture.componentRef.setInput('sedi$', SITES);
    set({ period, misureConfig: [] });
    await fixture.whenStable();
    const element: HTMLElement = fixture.nativeElement;
    const apply = [...element.querySelectorAll('button')].find(({ textContent }) =>
      textContent?.includes('Applica'),
    );
    expect(apply?.disabled).toBe(true);
    set({ period, misureConfig: SOURCES, monthsBehind });
    await fixture.whenStable();
    apply?.click();
    expect(applied).toEqual([]);

    element.querySelectorAll<HTMLElement>('tbody mat-checkbox').forEach((box) => box.click());
    await fixture.whenStable();
    apply?.click();
    expect(applied).toEqual([{ dal, al, idConfig: 7, idSedi: [1, 2], idAnagrafica: [5, 5] }]);
  });

  it('send a single month as a whole, whichever end was chosen last', async () => {
    const fixture = await draw({
      period: MisureFiltersPeriod.MONTHS,
      misureConfig: SOURCES,
      monthsBehind: 3,
    });
    const applied: MisureFilters[] = [];
    fixture.componentInstance.filtersApply.subscribe((filters) => applied.push(filters));
    const press = async (within: ParentNode, selector: string, text = '') => {
      const found = [...within.querySelectorAll<HTMLElement>(selector)];
      found.find(({ textContent }) => textContent?.includes(text))?.click();
      await fixture.whenStable();
    };
    for (const end of ['Al', 'Da']) {
      vi.setSystemTime(Date.now() + 1000);
      await press(fixture.nativeElement, `zel-month-year-picker[placeholder=${end}] [role=combobox]`);
      await press(document, 'mat-option', 'April');
    }
    await press(fixture.nativeElement, 'tbody mat-checkbox');
    await press(fixture.nativeElement, 'button', 'Applica');
    expect(applied).toMatchObject([
      { dal: new Date(2024, 3, 1), al: new Date(2024, 3, 30, 23, 59, 59, 999) },
    ]);
  });

  it('mark both days while they are in the wrong order', async () => {
    const fixture = await draw({ period: MisureFiltersPeriod.DAYS, misureConfig: SOURCES, monthsBehind: 1 });
    const element: HTMLElement = fixture.nativeElement;
    const [first, last] = element.querySelectorAll<HTMLInputElement>('mat-form-field input');
    const write = async (field: HTMLInputElement, text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      field.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
      return [...element.querySelectorAll('mat-error')].map(({ textContent }) => textContent);
    };
    const wrongOrder = 'Il primo giorno viene dopo l’ultimo';
    expect(await write(first, '10/06/2024')).toEqual([wrongOrder]);
    expect(await write(last, '05/06/2024')).toEqual([wrongOrder, wrongOrder]);
    expect(await write(last, '10/06/2024')).toEqual([]);
  });
});

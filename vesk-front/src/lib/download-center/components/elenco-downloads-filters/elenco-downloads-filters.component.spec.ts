/*
 * Drives the filters as a user would, with clicks, keys and typed dates, and compares what the
 * outputs emit. It is one long scenario: the steps share the component and the list `heard`, so
 * their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { LookupService } from '@vesk-common/lookup/services/lookup.service';
import { ElencoDownloadsFiltersComponent } from './elenco-downloads-filters.component';

const documents = (...ids: number[]) => ids.map((idCategory) => ({ idCategory, category: 'Altro' }));

it('offers the categories of all documents shown so far, and emits the chosen filters', async () => {
  // One id is a text and one a number, and both must be found. Category 2 has no name here, so its
  // label comes from the documents.
  const categories = [
    { id: '1', description: 'Contratti' },
    { id: 3, description: 'Guide' },
  ];
  TestBed.configureTestingModule({
    providers: [{ provide: LookupService, useValue: { getDownloadCenterCategories: () => of(categories) } }],
  });
  const fixture = TestBed.createComponent(ElencoDownloadsFiltersComponent);
  const page: HTMLElement = fixture.nativeElement;
  const heard: unknown[] = [];
  const { selectedIdCategoriesChange, selectedFilterPeriodChange, dateFromFilterChange } =
    fixture.componentInstance;
  [selectedIdCategoriesChange, selectedFilterPeriodChange, dateFromFilterChange].forEach((output) =>
    output.subscribe((value: unknown) => heard.push(value)),
  );
  const set = async (name: string, value: unknown) => {
    fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  const offered = async (field: number) => {
    page
      .querySelectorAll<HTMLElement>('[role=combobox]')
      [field].dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown' }));
    await fixture.whenStable();
    // Material shows options in an overlay outside the component, so the whole document is
    // searched.
    return [...document.querySelectorAll<HTMLElement>('mat-option')];
  };
  const texts = (options: HTMLElement[]) => options.map(({ textContent }) => textContent?.trim());

  await set('files$', [...documents(3, 1, 3, 2), { idCategory: 2, category: 'Altri documenti' }]);
  // These documents have only category 1, yet categories 3 and 2 must remain on offer.
  await set('files$', documents(1));
  expect(page.querySelectorAll('mat-form-field')).toHaveLength(1);
  const options = await offered(0);
  // The order is that of first appearance: 3, 1, 2. The last is called "Altro", because the first
  // document of category 2 has that name and the later "Altri documenti" does not replace it.
  expect(texts(options)).toEqual(['Guide', 'Contratti', 'Altro']);
  options[0].click();
  options[1].click();
  options[0].click();
  options[1].click();
  // Each click emits the whole selection: 3 is added, then 1, then 3 is removed, then 1.
  // `splice(0)` also empties the list for the next step.
  expect(heard.splice(0)).toEqual([[3], [3, 1], [1], []]);
  // Closes the list, since `offered` would otherwise find its options among those of the next
  // field.
  document.querySelector<HTMLElement>('.cdk-overlay-backdrop')?.click();
  await fixture.whenStable();

  await set('showFilterPeriodDefaultValues', true);
  const periods = await offered(1);
  expect(texts(periods)).toEqual(['--', 'Ultimo anno', 'Ultimo mese', 'Ultima settimana']);
  periods[3].click();
  await fixture.whenStable();
  (await offered(1))[0].click();
  // The choice "--" arrives as "none".
  expect(heard.splice(0)).toEqual(['lastWeek', 'none']);

  await set('showFilterPeriodFreeDates', true);
  const day = page.querySelector('input') as HTMLInputElement;
  const marked: (string | null)[] = [];
  for (const typed of ['05/03/2024', '31/02/2024', '']) {
    day.value = typed;
    // Leaving the field marks it as touched, which Material by default awaits before it shows an
    // error.
    ['input', 'change', 'blur'].forEach((name) => day.dispatchEvent(new Event(name)));
    await fixture.whenStable();
    marked.push(day.getAttribute('aria-invalid'));
  }
  // The day comes first, so the first text is 5 March. The impossible date and the empty field
  // both emit null, but only the former is marked as invalid.
  expect(heard).toEqual([new Date(2024, 2, 5), null, null]);
  expect(marked).toEqual(['false', 'true', 'false']);
});

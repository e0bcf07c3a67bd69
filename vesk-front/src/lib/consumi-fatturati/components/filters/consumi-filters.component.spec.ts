import { TestBed } from '@angular/core/testing';
import { ConsumiFilters } from '../../models/consumi';
import { ConsumiFiltersComponent } from './consumi-filters.component';

const SITES = [1, 2].map((idsede) => ({ idsede, idanagrafica: 5, podpdr: `IT${idsede}`, listTipiSede: [] }));
const MONTHS = { dataDal: new Date(2024, 0, 1), dataAl: new Date(2024, 5, 1) };

it.each([
  { idSedi: [2, 99], applied: [{ ...MONTHS, idSedi: [2], idAnagrafica: [5] }] },
  { idSedi: [99], applied: [] },
])('the filters of consumption begin with the known sites of $idSedi', async ({ idSedi, applied }) => {
  const fixture = TestBed.createComponent(ConsumiFiltersComponent);
  const emitted: ConsumiFilters[] = [];
  fixture.componentInstance.filtersApply.subscribe((filters) => emitted.push(filters));
  fixture.componentRef.setInput('sedi', SITES);
  fixture.componentRef.setInput('initConsumiFilters', { ...MONTHS, idSedi, idAnagrafica: [5] });
  await fixture.whenStable();
  const buttons = [...fixture.nativeElement.querySelectorAll('button')] as HTMLElement[];
  buttons.find(({ textContent }) => textContent?.includes('Applica'))?.click();
  expect(emitted).toEqual(applied);
});

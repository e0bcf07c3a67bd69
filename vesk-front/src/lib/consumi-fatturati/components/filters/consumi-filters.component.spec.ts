import { ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { SediPickerComponent } from '@vesk-front/common/components/sedi-picker/sedi-picker.component';
import { ConsumiFilters } from '../../models/consumi';
import { ConsumiFiltersComponent } from './consumi-filters.component';

const SITES = [1, 2].map((idsede) => ({ idsede, idanagrafica: 5, podpdr: `IT${idsede}`, listTipiSede: [] }));
const MONTHS = { dataDal: new Date(2024, 0, 1), dataAl: new Date(2024, 5, 1) };

const FILTERS = { ...MONTHS, idSedi: [1, 2], idAnagrafica: [5] };

describe('the filters of consumption', () => {
  let fixture: ComponentFixture<ConsumiFiltersComponent>;
  let emitted: ConsumiFilters[];

  const set = async (inputs: object) => {
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
  };
  const apply = () => {
    const buttons = [...fixture.nativeElement.querySelectorAll('button')] as HTMLElement[];
    buttons.find(({ textContent }) => textContent?.includes('Applica'))?.click();
    return emitted;
  };

  beforeEach(() => {
    emitted = [];
    fixture = TestBed.createComponent(ConsumiFiltersComponent);
    fixture.componentInstance.filtersApply.subscribe((filters) => emitted.push(filters));
  });

  it.each([
    { idSedi: [2, 99], applied: [{ ...MONTHS, idSedi: [2], idAnagrafica: [5] }] },
    { idSedi: [99], applied: [] },
  ])('begin with the known sites of $idSedi', async ({ idSedi, applied }) => {
    await set({ sedi: SITES, initConsumiFilters: { ...FILTERS, idSedi } });
    expect(apply()).toEqual(applied);
  });

  it('keep the chosen sites when the page gives its list again', async () => {
    await set({ sedi: SITES, initConsumiFilters: FILTERS });
    const picker = fixture.debugElement.query(By.directive(SediPickerComponent));
    picker.componentInstance.onSubmit.emit([SITES[1]]);
    for (const sedi of [[], SITES, null, [...SITES]]) {
      await set({ sedi });
    }
    expect(apply()).toMatchObject([{ idSedi: [2] }]);
  });

  it('take the site of the selected supply from the page if it gives no list', async () => {
    await set({ isFornituraSelected: true, initConsumiFilters: { ...FILTERS, idSedi: [7] } });
    expect(apply()).toEqual([{ ...FILTERS, idSedi: [7] }]);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toMatch(/dal 01\/2024 al 06\/2024(?! per)/);
  });
});

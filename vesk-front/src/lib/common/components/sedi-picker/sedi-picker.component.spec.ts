/*
 * Runs the picker with its real table in a narrow layout, ticks rows and compares what is emitted
 * and what the status line says. The tests cover the limit of the selection, a limit that changes
 * later, and columns that arrive after the sites. `open` has to run first in each test, since it
 * creates the fixture and the list of emissions that the other helpers use.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { MinimalTableColumn } from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { SediPickerComponent } from './sedi-picker.component';

interface Site {
  idsede: number;
  podpdr?: string;
  pdr?: string;
  indirizzoFull: string;
  'idanagraficaNavigation.ragSoc': string;
}

describe('the sites picker', () => {
  // Sites with an even index have their code in `pdr`, the others in `podpdr`, so the picker has
  // to look at both fields.
  const sites: Site[] = Array.from({ length: 11 }, (_, index) => ({
    idsede: index,
    [index % 2 ? 'podpdr' : 'pdr']: `P${index}`,
    indirizzoFull: `Via Roma ${index}`,
    'idanagraficaNavigation.ragSoc': 'ACME',
  }));
  const address = { prop: 'indirizzoFull', id: 'indirizzoresponsive', name: 'Indirizzo' };
  let fixture: ComponentFixture<SediPickerComponent<Site>>;
  let chosen: Site[][];

  // Gives elements the width of a phone, for the layout that puts code, address and owner into one
  // cell.
  beforeEach(() => vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(390));
  afterEach(() => vi.restoreAllMocks());

  async function open(inputs: Partial<Record<keyof SediPickerComponent<Site>, unknown>>) {
    fixture = TestBed.createComponent(SediPickerComponent<Site>);
    chosen = [];
    // Listens before the inputs are set, so that an emission during the start would be recorded
    // too.
    fixture.componentInstance.onSubmit.subscribe((selection) => chosen.push(selection));
    Object.entries({ sedi: sites, ...inputs }).forEach(([name, value]) =>
      fixture.componentRef.setInput(name, value),
    );
    await fixture.whenStable();
  }
  const rows = () => [...fixture.nativeElement.querySelectorAll('tbody tr')] as HTMLElement[];
  const told = () => {
    const status: HTMLElement = fixture.nativeElement.querySelector('small[role=status]');
    return status.textContent.replace(/\s+/g, ' ').trim();
  };
  const tick = async (row: number) => {
    rows()[row].querySelector<HTMLElement>('input[type=checkbox]')?.click();
    await fixture.whenStable();
  };

  it('emits each change of the selection, within its limit', async () => {
    await open({ columns: [address], selectionLimit: 2, initialSelected: [sites[1]] });
    // Eleven sites are given, but the table shows five at a time.
    expect(rows()).toHaveLength(5);
    expect(told()).toBe('Sedi selezionate: 1 (massimo 2)');
    await tick(0);
    expect(told()).toBe('Sedi selezionate: 2 (massimo 2)');
    // The limit of 2 is reached, so this click changes nothing: four clicks lead to three
    // emissions.
    await tick(2);
    await tick(1);
    await tick(0);
    // Newly ticked sites go to the end: site 1 was selected from the start, site 0 joins it, then
    // site 1 and site 0 are taken out.
    expect(chosen).toEqual([[sites[1], sites[0]], [sites[0]], []]);
  });

  it('keeps the chosen sites under a new limit, as far as it allows', async () => {
    await open({ columns: [address], initialSelected: [sites[1]] });
    await tick(0);
    await tick(2);
    expect(told()).toBe('Sedi selezionate: 3');
    // Three sites fit the limit of 3, so nothing is emitted. The limit of 2 drops site 2, the last
    // one chosen.
    for (const limit of [3, 2]) {
      fixture.componentRef.setInput('selectionLimit', limit);
      await fixture.whenStable();
    }
    expect(chosen.slice(1)).toEqual([
      [sites[1], sites[0], sites[2]],
      [sites[1], sites[0]],
    ]);
  });

  it('shows the columns as they become known, and the owner where there are several', async () => {
    const columns = new Subject<MinimalTableColumn[]>();
    await open({ columns });
    const firstRow = () => rows()[0].textContent?.trim();
    // The row is there, but it has no cells with text until the columns are known.
    expect(firstRow()).toBe('');
    columns.next([address]);
    await fixture.whenStable();
    expect(firstRow()).toBe('IndirizzoP0Via Roma 0');
    // The owner's column is what brings the owner into the cell. The picker does not compare the
    // owners of the sites.
    columns.next([address, { prop: 'idanagraficaNavigation.ragSoc', name: 'Ragione sociale' }]);
    await fixture.whenStable();
    expect(firstRow()).toContain('P0Via Roma 0ACME');
  });
});

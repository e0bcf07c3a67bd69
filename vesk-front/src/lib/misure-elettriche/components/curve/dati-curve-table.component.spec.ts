/*
 * Passes plain values instead of streams to the curve table, with nulls at several depths, and
 * expects it to render without failing.
 */
import { TestBed } from '@angular/core/testing';
import { DatiCurveTableComponent } from './dati-curve-table.component';

it('accepts measures that a page already has, also null', async () => {
  const fixture = TestBed.createComponent(DatiCurveTableComponent);
  // IT1 gives one row without hours; IT2 gives none, because null days count as an empty list.
  const inputs = {
    sedi$: [{ pod: 'IT1', indirizzoFull: 'Via Roma 1' }],
    misureCurve$: { IT1: [{ day: '2026-03-02T00:00:00', measures: null }], IT2: null },
    tableConfig: {
      columns: ['indirizzofull', 'V_08'].map((fieldRef) => ({ fieldRef, xsmallView: 1, largeView: 1 })),
    },
  };
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  expect(page.textContent).toContain('Via Roma 1');
  // Two columns are configured, but one heading is expected here, where no row has measures.
  expect(page.querySelectorAll('th')).toHaveLength(1);

  fixture.componentRef.setInput('misureCurve$', null);
  await fixture.whenStable();
  expect(page.textContent).toContain('Nessun');
});

/*
 * Checks that the chart tells "nothing requested yet" from "loaded but empty", using a subject
 * that stays silent at first.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { DatiCurve } from '../../models/misure';
import { DatiCurveChartComponent } from './dati-curve-chart.component';

it('asks for filters until the page sends the first measures', async () => {
  const measures = new Subject<DatiCurve>();
  const fixture = TestBed.createComponent(DatiCurveChartComponent);
  fixture.componentRef.setInput('misureCurve$', measures);
  const expectText = (text: string) =>
    vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain(text));
  await expectText('Applica dei filtri per visualizzare le misure');
  // A point whose days are null counts as a loaded answer without measures, so the message
  // changes.
  measures.next({ IT1: null });
  await expectText('Nessuna misura disponibile');
});

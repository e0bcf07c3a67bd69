import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { SbilancioSerie, SbilancioSerieTot } from '@vesk-common/misure-elettriche';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { MISURE_ORARIE } from '@vesk-common/table/providers/tables/misure-dati-sbilancio.table';
import { LoadedValue, LoadedInput, mapLoaded } from '@vesk-common/loading/follow-selection';
import { DatiSbilancio, MisureShowConfig, asMisure, firstPoint } from '../../models/misure';
import { injectHourlyTable } from '../frame/hours';
import { MisureTableComponent } from '../frame/misure-table.component';

/** The table of measured and expected energy: four rows a day. */
@Component({
  selector: 'zel-dati-sbilancio-table, [zel-dati-sbilancio-table]',
  imports: [MisureTableComponent],
  template: `
    <zel-misure-table
      name="zel-dati-sbilancio-table"
      [config]="config()"
      [rows]="rows"
      [show]="show()"
      (excelExport)="excelExport.emit()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiSbilancioTableComponent {
  readonly misure$ = input.required<LoadedValue<DatiSbilancio>, LoadedInput<DatiSbilancio>>({
    transform: asMisure(),
  });
  readonly tableConfig = input<TableConfig>();
  readonly show = input<MisureShowConfig>();
  readonly excelExport = output();

  private readonly configOf = injectHourlyTable('[misure-elettriche] dati-sbilancio', MISURE_ORARIE);
  protected readonly config = computed(() => this.configOf(this.tableConfig()));
  protected readonly rows = mapLoaded(this.misure$, (data) =>
    firstPoint(data).flatMap((day) =>
      Object.values(SbilancioSerie).map((fontedati) => ({
        day: day.day,
        fontedati,
        totale: day[SbilancioSerieTot[fontedati]],
        hours: day[fontedati],
      })),
    ),
  );
}

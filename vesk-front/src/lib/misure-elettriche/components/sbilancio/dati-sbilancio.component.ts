import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { DatiSbilancio } from '../../models/misure';
import { DatiSbilancioService } from '../../services/dati-sbilancio.service';
import { MisureFrameComponent } from '../frame/misure-frame.component';
import { MisureView } from '../frame/misure-view';
import { DatiSbilancioChartComponent } from './dati-sbilancio-chart.component';
import { DatiSbilancioTableComponent } from './dati-sbilancio-table.component';

/** Filters, chart and table of the difference between measured and expected energy. */
@Component({
  selector: 'zel-dati-sbilancio, [zel-dati-sbilancio]',
  imports: [DatiSbilancioChartComponent, DatiSbilancioTableComponent, MisureFrameComponent],
  template: `
    <zel-misure-frame [view]="this">
      @if (showsChart()) {
        <zel-dati-sbilancio-chart [misure$]="misure$" />
      }
      @if (showsTable()) {
        <zel-dati-sbilancio-table
          [misure$]="misure$"
          [tableConfig]="tableConfig()"
          [show]="show()"
          (excelExport)="onExcelExport(formats[0])"
        />
      }
    </zel-misure-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiSbilancioComponent extends MisureView<DatiSbilancio> {
  protected readonly settings = {
    service: inject(DatiSbilancioService),
    tipoMisura: TipoMisura.Sbilancio,
    limit: 1,
  };
}

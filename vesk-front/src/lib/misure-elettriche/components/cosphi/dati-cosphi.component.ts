/*
 * Connects the power factor's service to its chart and table. The base class supplies the measures
 * and the export, the frame receives this component as its view, and both children get the same
 * `misure$`, so they show the same loaded data.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { DatiCosPhi } from '../../models/misure';
import { DatiCosPhiService } from '../../services/dati-cosphi.service';
import { MisureFrameComponent } from '../frame/misure-frame.component';
import { MisureView } from '../frame/misure-view';
import { DatiCosPhiChartComponent } from './dati-cosphi-chart.component';
import { DatiCosPhiTableComponent } from './dati-cosphi-table.component';

/** Filters, chart and table of a site's power factor. */
@Component({
  selector: 'zel-dati-cosphi, [zel-dati-cosphi]',
  imports: [DatiCosPhiChartComponent, DatiCosPhiTableComponent, MisureFrameComponent],
  template: `
    <zel-misure-frame [view]="this">
      @if (showsChart()) {
        <zel-dati-cosphi-chart [misure$]="misure$" [phiSoglie]="phiSoglie()" />
      }
      @if (showsTable()) {
        <zel-dati-cosphi-table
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
export class DatiCosPhiComponent extends MisureView<DatiCosPhi> {
  /** Limits of the power factor, below which energy costs more. */
  readonly phiSoglie = input<readonly number[] | null>();

  /**
   * Chart and table read only the first point of the data, so a higher `limit` would need changes
   * there too. `inject` works here because field initialisers run in the injection context.
   */
  protected readonly settings = {
    service: inject(DatiCosPhiService),
    tipoMisura: TipoMisura.CosPhi,
    limit: 1,
  };
}

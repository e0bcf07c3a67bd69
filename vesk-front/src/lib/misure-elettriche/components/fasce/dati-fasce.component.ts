import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { loadOnce } from '@vesk-common/loading/follow-selection';
import { DatiFasce, MisureFiltersPeriod } from '../../models/misure';
import { DatiFasceService } from '../../services/dati-fasce.service';
import { MisureFrameComponent } from '../frame/misure-frame.component';
import { MisureView } from '../frame/misure-view';
import { DatiFasceChartComponent } from './dati-fasce-chart.component';
import { DatiFasceTableComponent } from './dati-fasce-table.component';

/** Filters, chart and tables of a site's monthly energy by time bands. */
@Component({
  selector: 'zel-dati-fasce, [zel-dati-fasce]',
  imports: [DatiFasceChartComponent, DatiFasceTableComponent, MisureFrameComponent],
  template: `
    <zel-misure-frame [view]="this">
      @if (showsChart()) {
        <zel-dati-fasce-chart [misure$]="misure$" [tipiFasce$]="tipiFasce" />
      }
      @if (showsTable()) {
        <zel-dati-fasce-table
          [misure$]="misure$"
          [tipiFasce$]="tipiFasce"
          [tableConfig]="tableConfig()"
          [show]="show()"
          (excelExport)="onExcelExport(formats[0])"
        />
      }
    </zel-misure-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DatiFasceComponent extends MisureView<DatiFasce> {
  protected readonly settings = {
    service: inject(DatiFasceService),
    tipoMisura: TipoMisura.Fasce,
    period: MisureFiltersPeriod.MONTHS,
    limit: 1,
  };
  protected readonly tipiFasce = loadOnce(() =>
    this.settings.service.getTipiFasce().pipe(map((found) => found ?? [])),
  );
}

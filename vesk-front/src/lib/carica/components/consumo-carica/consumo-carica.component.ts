/*
 * Lets the customer choose one of their sites and shows its consumption report. The customer id
 * and the type filter determine the sites, which become the items of a select. The chosen site and
 * the number of months then determine the report, so a change of either leads to a new request.
 * The charts get their data from that one report.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatCard } from '@angular/material/card';
import { MatFormFieldModule } from '@angular/material/form-field';
import { Store } from '@ngrx/store';
import { QorListItem } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { map } from 'rxjs';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { loadAhead } from '@vesk-common/lazy/lazy-notice';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { chosenItem, followOptions } from '@vesk-common/loading/options';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { getIndirizzoFull } from '@vesk-front/sede/models/indirizzo-full';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumoCaricaService } from '../../services/consumo-carica.service';
import { MultipleMonthsChartComponent } from '../multiple-months-chart/multiple-months-chart.component';
import { SingleMonthChartComponent } from '../single-month-chart/single-month-chart.component';

/**
 * The fields requested for each site: the name for the label and the parts of the address for the
 * description in the select.
 */
const SITE_PROPERTIES = ['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia'];

/** The consumption of one site, compared with its monthly charge. */
@Component({
  selector: 'zel-consumo-carica, [zel-consumo-carica]',
  imports: [
    EmptyStateComponent,
    FormsModule,
    LoadStateComponent,
    MatCard,
    MatFormFieldModule,
    MultipleMonthsChartComponent,
    QorSelect,
    SingleMonthChartComponent,
  ],
  templateUrl: './consumo-carica.component.html',
  styleUrl: './consumo-carica.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumoCaricaComponent {
  /** An empty list means all types. */
  readonly tipiSedeFilter = input<readonly TipoSede[]>([]);
  /** One month is shown as a ring, several as columns. */
  readonly monthsNumber = input(1);
  readonly showExtraInfoOnMultipleMonthsChart = input<boolean | null>(false);

  private readonly sediService = inject(SediService);
  private readonly service = inject(ConsumoCaricaService);
  private readonly idAnagrafica = inject(Store).selectSignal(getIdAnagrafica);

  /**
   * The request value is an object even without a customer id; the service then gets an empty list
   * of ids instead of a list with a missing one.
   */
  protected readonly sedi = followOptions(
    computed(() => ({ id: this.idAnagrafica(), types: this.tipiSedeFilter() })),
    ({ id, types }) => this.sediService.get(id ? [id] : [], types, SITE_PROPERTIES),
  );
  /**
   * An empty list while the sites have no value yet, so the select can be bound from the start.
   */
  protected readonly items = computed(() => this.sedi.value()?.map((sede) => this.toItem(sede)) ?? []);
  /**
   * Sites are identified by idsede, because a reload brings new objects for the same sites.
   */
  protected readonly chosen = chosenItem(
    () => this.sedi.value() ?? [],
    ({ idsede }) => idsede,
  );

  /** A list with one report, or empty if the site has none. */
  protected readonly reports = followSelection(
    computed(() => {
      // Without a chosen site the value is undefined, and there is no site to request a report
      // for.
      const sede = this.chosen();
      // The number of months is part of the value, so changing it reloads the report for the same
      // site. The service is then asked by type: a site that isn't electricity is requested as
      // gas. A null report and one without months both become an empty list.
      return sede && { sede, months: this.monthsNumber() };
    }),
    ({ sede, months }) =>
      this.service
        .getConsumiCarica(
          sede.idsede,
          this.sediService.isSedeEE(sede) ? TipoSede.Energia : TipoSede.Gas,
          months,
        )
        .pipe(map((report) => (report?.consumiCarica.length ? [report] : []))),
  );
  /**
   * Undefined both before a report has arrived and when the list is empty.
   */
  protected readonly report = computed(() => this.reports.value()?.at(0));

  constructor() {
    // Asks for the chart code when the component is created, so that it needn't wait for the first
    // report.
    loadAhead(() => import('@vesk-common/charts/highcharts.service'));
  }

  /**
   * Turns a site into a select item that carries the site itself as its value. The meta line with
   * the supply code is left out if the site has none, and a missing name becomes an empty label.
   */
  private toItem(sede: SedeRow): QorListItem<SedeRow> {
    const isEnergia = this.sediService.isSedeEE(sede);
    return {
      value: sede,
      label: sede.descrizioneSede ?? '',
      description: `Indirizzo: ${getIndirizzoFull(sede)}`,
      meta: sede.podpdr ? [`${isEnergia ? 'POD' : 'PDR'}: ${sede.podpdr}`] : [],
      icon: isEnergia ? 'bolt' : 'local_fire_department',
    };
  }
}

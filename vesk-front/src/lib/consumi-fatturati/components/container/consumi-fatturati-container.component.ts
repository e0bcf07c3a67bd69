import { ChangeDetectionStrategy, Component, computed, inject, input, untracked } from '@angular/core';
import { MatTabsModule } from '@angular/material/tabs';
import { Store } from '@ngrx/store';
import { Observable, forkJoin, map } from 'rxjs';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { TipoSede } from '@vesk-common/enums/sede/tipo-sede';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { chosenItem, followOptions } from '@vesk-common/loading/options';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { getGlobalFornitura } from '@vesk-front/front-store-state';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { getIndirizzoFull } from '@vesk-front/sede/models/indirizzo-full';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { ConsumiConfiguration, ConsumiFilters, ConsumiShowConfiguration } from '../../models/consumi';
import { ConsumiEnergiaComponent } from '../views/consumi-energia.component';
import { ConsumiGasComponent } from '../views/consumi-gas.component';

const OWNER = 'idanagraficaNavigation.ragSoc';
const SITE_PROPERTIES = ['idsede', 'indirizzo', 'cap', 'provincia', 'localita', 'idtipiSede'];
const SITE_TYPES: Record<string, TipoSede> = {
  [Utility.Energia]: TipoSede.Energia,
  [Utility.GAS]: TipoSede.Gas,
};
const TABS = [
  { utility: Utility.Energia, label: 'Energia Elettrica' },
  { utility: Utility.GAS, label: 'Gas naturale' },
];

type SitesByUtility = Partial<Record<string, readonly SedeRow[]>>;

/** The billed consumption of the customer's sites, or of the selected supply, for one service at a time. */
@Component({
  selector: 'zel-consumi-fatturati-container, [zel-consumi-fatturati-container]',
  imports: [
    ConsumiEnergiaComponent,
    ConsumiGasComponent,
    EmptyStateComponent,
    LoadStateComponent,
    MatTabsModule,
  ],
  templateUrl: './consumi-fatturati-container.component.html',
  styleUrl: './consumi-fatturati-container.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [QorResponsiveContainer],
  host: { class: 'app-page' },
})
export class ConsumiFatturatiContainerComponent {
  /** "EE", "GAS" or both. */
  readonly utilities = input<readonly string[] | null>();
  /** The number of months before this one in the first period. */
  readonly defaultLastMonths = input(6);
  readonly showConfiguration = input<ConsumiShowConfiguration>({
    customFilters: true,
    chart: true,
    table: true,
    excelExportAction: true,
    massiveExportEnabled: false,
  });
  readonly tableEEConfig = input<TableConfig>();
  readonly tableGasConfig = input<TableConfig>();
  readonly stickers = input<StickersSelection | null>();
  /** True shows only the selected supply, if there is one. */
  readonly externalFornituraSelector = input(true);
  /** Whose sites: 0 the current record's, 1 the other records', 2 all. The phone app shows the current record. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();

  private readonly sediService = inject(SediService);
  private readonly contrattiService = inject(ContrattiService);
  protected readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  private readonly supply = inject(Store).selectSignal(getGlobalFornitura);

  private readonly scope = computed(() => (this.isMobileApp ? 0 : (this.visibilitaEstesaCapogruppo() ?? 0)));
  private readonly idAnagrafiche = followAnagrafiche(this.scope);
  private readonly enabled = computed(() =>
    TABS.filter(({ utility }) => this.utilities()?.includes(utility)),
  );

  private readonly selected = computed(() => {
    const { idSede, idRigaContratto } = this.supply();
    return this.externalFornituraSelector() && idSede && idRigaContratto ? { idSede, idRigaContratto } : null;
  });
  protected readonly isFornituraSelected = computed(() => this.selected() !== null);
  /** True on the app's page of a supply while no supply is selected. The page shows nothing of other supplies then. */
  private readonly lacksSupply = computed(
    () => this.isMobileApp && this.externalFornituraSelector() && !this.isFornituraSelected(),
  );

  private readonly selection = computed(() => {
    const utilities = this.enabled().map(({ utility }) => utility);
    const [supply, idAnagrafiche, stickers] = [this.selected(), this.idAnagrafiche(), this.stickers()];
    return utilities.length && !this.lacksSupply() ? { utilities, supply, idAnagrafiche, stickers } : null;
  });
  protected readonly sites = followOptions(
    this.selection,
    ({ utilities, supply, idAnagrafiche, stickers }): Observable<SitesByUtility> => {
      const properties = [...SITE_PROPERTIES, ...(idAnagrafiche.length > 1 ? [OWNER] : [])];
      return supply
        ? this.loadSupply(supply, properties)
        : this.sediService
            .get(
              idAnagrafiche,
              utilities.map((utility) => SITE_TYPES[utility]),
              properties,
              stickers,
            )
            .pipe(map(byUtility));
    },
  );

  protected readonly tabs = computed(() =>
    this.enabled().map((tab) => ({ ...tab, sedi: this.sites.value()?.[tab.utility] ?? [] })),
  );
  /** The tab of the chosen service; at first the first one with sites. */
  protected readonly chosen = chosenItem(
    () => this.tabs().filter(({ sedi }) => sedi.length),
    ({ utility }) => utility,
  );
  /** False for a selected supply: it exists, but may be of a service that isn't shown. */
  protected readonly hasNoSites = computed(
    () => this.sites.value() !== undefined && !this.isFornituraSelected(),
  );

  protected readonly config = computed((): ConsumiConfiguration => ({
    defaultLastMonths: this.defaultLastMonths(),
    show: this.showConfiguration(),
  }));
  private readonly utility = computed(() => this.chosen()?.utility);
  /** A second reading of the sites doesn't change these, because new filters replace those of the customer. */
  protected readonly filters = computed((): ConsumiFilters => {
    const { idAnagrafiche = [], supply } = this.selection() ?? {};
    const sites = untracked(this.sites.value)?.[this.utility() ?? ''] ?? [];
    const today = new Date();
    const monthsAgo = (months: number) => new Date(today.getFullYear(), today.getMonth() - months, 1);
    return {
      dataDal: monthsAgo(this.defaultLastMonths()),
      dataAl: monthsAgo(0),
      // With several customer records there may be thousands of sites, so the customer chooses first.
      idSedi: this.scope() > 0 && !supply ? [] : sites.map(({ idsede }) => idsede),
      idAnagrafica: idAnagrafiche,
    };
  });

  private loadSupply(
    { idSede, idRigaContratto }: { idSede: number; idRigaContratto: number },
    properties: string[],
  ): Observable<SitesByUtility> {
    return forkJoin({
      contract: this.contrattiService.getDettaglio(idRigaContratto, ['idsede']),
      site: this.sediService.getDettaglio(idSede, properties),
    }).pipe(
      map(({ contract, site }) => ({
        [contract?.codUtility ?? '']: [{ ...site, listTipiSede: [], indirizzoFull: getIndirizzoFull(site) }],
      })),
    );
  }
}

function byUtility(sites: readonly SedeRow[]): SitesByUtility {
  return Object.fromEntries(
    TABS.map(({ utility }) => [
      utility,
      sites.filter(({ listTipiSede }) => listTipiSede.includes(SITE_TYPES[utility])),
    ]),
  );
}

/*
 * Shows the past gas or electricity readings of one supply. Data flows through a chain of signals:
 * the inputs and the store give a preset contract line, this leads either to that supply or to a
 * list to choose from, and the resulting supply determines which readings are loaded. Nothing is
 * requested until the parent sets a table configuration. A preset line of the other utility
 * doesn't count, and the customer gets the list instead.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { Store } from '@ngrx/store';
import { Observable, map, of, switchMap } from 'rxjs';
import { ListItemsPipe } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';
import { Utility } from '@vesk-common/enums/fornitura';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { TableConfig, TableConfigService, createTableConfig } from '@vesk-common/table';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { chosenItem, followOptions } from '@vesk-common/loading/options';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { getFornitura } from '@vesk-front/front-store-state';
import { LetturaGas } from '@vesk-front/sede/models/letture';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import {
  FornituraLettura,
  filterForniture,
  getSelectDescription,
  getSelectLabel,
} from '../../models/fornitura-lettura';
import { LetturaEnergiaRow, getDettaglioLetture, toLetturaEnergiaRow } from './letture-energia';

/**
 * Both requests for contract lines ask for these fields. The code here compares codUtility and
 * loads by idsede; the labels of the select need the address fields and codicePunto.
 */
const PROPERTIES_STORICO = ['codicePunto', 'codUtility', 'idsede', 'indirizzo', 'localita', 'tipoLettura'];

/** Either the selected supply, or those that the customer can choose from. */
interface Forniture {
  /**
   * At most one of the two is set. The template and the signals below tell the cases apart by
   * which one is undefined.
   */
  forniture?: FornituraLettura[];
  fornitura?: FornituraLettura;
}

/** The earlier readings of a supply. */
@Component({
  selector: 'zel-storico-letture, [zel-storico-letture]',
  imports: [
    DaloTableFulltextFilterComponent,
    EmptyStateComponent,
    FormsModule,
    ListItemsPipe,
    LoadStateComponent,
    MatFormFieldModule,
    QorSelect,
    ValueTextPipe,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  templateUrl: './storico-letture.component.html',
  styleUrl: './storico-letture.component.scss',
  host: { class: 'app-page', '[class.compact]': 'compactMode()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoricoLettureComponent {
  /**
   * Decides which lines are offered, which service method is called and which table configuration
   * applies.
   */
  readonly codUtility = input<string>(Utility.GAS);
  /** The id of a contract line, which is used instead of the selected supply. */
  readonly idRigaContratto = input<number>();
  /** The number of the newest readings to show. Without it all are shown. */
  readonly letturePrecedenti = input<number | string>();
  /** In the app, the selected supply counts only if this is true. */
  readonly externalFornituraSelector = input<boolean | undefined>(true);
  readonly tableConfig = input<TableConfig>();
  readonly tableEnergiaConfig = input<TableConfig>();
  readonly compactMode = input(false, { transform: booleanAttribute });

  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly sedi = inject(SediService);
  private readonly tables = inject(TableConfigService);
  private readonly isMobileApp = inject(APP_CONFIG).isMobileApp;
  /**
   * Read once when the component is created, unlike the current supply below, which stays a
   * signal.
   */
  private readonly idAnagrafica = this.store.selectSignal(getIdAnagrafica)();
  private readonly current = this.store.selectSignal(getFornitura);

  protected readonly isGas = computed(() => this.codUtility() === Utility.GAS);
  /**
   * Starts from the registered configuration for the utility and applies the parent's one for the
   * same utility. Undefined if none is registered under that key.
   */
  protected readonly config = computed(() => {
    const source = this.tables.getConfig(`[lettura] storico-letture-${this.isGas() ? 'gas' : 'energia'}`);
    return source && createTableConfig(source, this.isGas() ? this.tableConfig() : this.tableEnergiaConfig());
  });

  /**
   * The contract line to start from, if any. The input wins over the local selection, and that
   * over the global one: with no input, local 12 and global 30, the result is 12. In the app, a
   * false externalFornituraSelector discards all three, the input included.
   */
  private readonly preset = computed(() => {
    const { local, global } = this.current();
    const known = this.idRigaContratto() || local.idRigaContratto || global.idRigaContratto;
    return this.externalFornituraSelector() || !this.isMobileApp ? known : undefined;
  });
  /**
   * Either configuration is enough, whatever the utility.
   */
  private readonly hasTable = computed(() => Boolean(this.tableConfig() || this.tableEnergiaConfig()));
  /**
   * The id is wrapped in an object to keep two cases apart: an object with an undefined id asks
   * for the list of supplies, while plain undefined means that there is no table yet.
   */
  protected readonly supplies = followOptions(
    computed(() => (this.hasTable() ? { idRigaContratto: this.preset() } : undefined)),
    ({ idRigaContratto }) => this.loadSupplies(idRigaContratto),
  );

  /** The supplies that the customer can choose from; undefined if one is selected elsewhere. */
  protected readonly forniture = computed(() => this.supplies.value()?.forniture);
  /**
   * The supply picked from the list, identified by its site. The last function sets the default: a
   * single supply is taken at once, whereas sites 7 and 40 give undefined, so that the customer
   * has to choose. An empty list gives undefined too.
   */
  private readonly chosen = chosenItem(
    () => this.forniture() ?? [],
    ({ idsede }) => idsede,
    ([first, ...others]) => (others.length ? undefined : first),
  );
  /**
   * The supply whose readings are shown, whether picked from the list or preset. Undefined while a
   * choice is still open.
   */
  protected readonly fornitura = computed(() => this.chosen() ?? this.supplies.value()?.fornitura);
  /** The supply that a web page names above its readings. The app and the form for readings name it themselves. */
  protected readonly namedSupply = computed(() =>
    this.isMobileApp || this.compactMode() ? undefined : this.supplies.value()?.fornitura,
  );
  /**
   * Readings belong to a site, so the site id is all that is needed from the supply.
   */
  protected readonly letture = followSelection(this.fornitura, ({ idsede }) => this.loadLetture(idsede));

  /**
   * The cast holds because loadLetture turns each electricity reading into a row with totals. Gas
   * gives an empty list, and undefined means that no readings are available yet.
   */
  protected readonly energia = computed(() =>
    this.isGas() ? [] : (this.letture.value() as LetturaEnergiaRow[] | undefined),
  );
  /** The newest reading shows whether the meter has time bands. */
  protected readonly isSingleBand = computed(() => Boolean(this.energia()?.at(0)?.letturaAttivaF4));

  /**
   * Templates can only reach members of the class, so the imported functions are exposed here.
   */
  protected readonly getSelectLabel = getSelectLabel;
  protected readonly getSelectDescription = getSelectDescription;
  protected readonly getDettaglioLetture = getDettaglioLetture;

  /**
   * The select hands over an untyped value, hence the cast; its items must be supplies from the
   * list above.
   */
  protected choose(fornitura: unknown): void {
    this.chosen.set(fornitura as FornituraLettura);
  }

  /**
   * Resolves the preset line to a supply, or falls back to the list if there is no id, the line
   * isn't found or it belongs to the other utility.
   */
  private loadSupplies(idRigaContratto: number | undefined): Observable<Forniture> {
    if (!idRigaContratto) {
      return this.loadForniture();
    }
    // The utility is known only after the details have arrived, so the fallback has to be a second
    // request. For example, an electricity line in a gas widget first loads its details and then
    // the list.
    return this.contratti
      .getDettaglio<FornituraLettura>(idRigaContratto, PROPERTIES_STORICO)
      .pipe(
        switchMap((fornitura) =>
          fornitura?.codUtility === this.codUtility() ? of({ fornitura }) : this.loadForniture(),
        ),
      );
  }

  /**
   * Loads the lines of the signed-in customer and reduces them to one for each site of this
   * utility. The result has only forniture set, even if a single supply remains; picking that one
   * is left to the default of chosen.
   */
  private loadForniture(): Observable<Forniture> {
    return this.contratti
      .getContratti<FornituraLettura>({
        idAnagrafiche: this.idAnagrafica === undefined ? [] : [this.idAnagrafica],
        properties: PROPERTIES_STORICO,
      })
      .pipe(
        map((rows) => filterForniture(rows, this.codUtility())),
        map((forniture) => ({ forniture })),
      );
  }

  /**
   * Gets the readings of a site, with electricity readings extended by their totals. A site that
   * is missing from the answer, or has no readings, gives an empty list.
   */
  private loadLetture(idsede: number): Observable<(LetturaGas | LetturaEnergiaRow)[]> {
    const letturePrecedenti = this.letturePrecedenti();
    // Attributes pass text, so "2" becomes 2. Undefined is kept as it is, because
    // Number(undefined) would be NaN rather than "all".
    const count = letturePrecedenti === undefined ? undefined : Number(letturePrecedenti);
    // Written as a negation so that undefined and NaN are caught along with 0 and negative ids;
    // idsede <= 0 would let both through. Such a supply gets an empty list without a request.
    if (!(idsede > 0)) {
      return of([]);
    }
    return this.isGas()
      ? this.sedi.getLettureGas(idsede, count).pipe(map((site) => site?.letturaGas ?? []))
      : this.sedi
          .getLettureEnergia(idsede, count)
          .pipe(map((site) => (site?.letturaEne ?? []).map(toLetturaEnergiaRow)));
  }
}

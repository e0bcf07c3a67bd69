/*
 * Lists contract lines and creates the store actions that select a contract, a site or a bank from
 * a row. The inputs, the followed customer records and the table's properties feed one computed
 * query, which `followSelection` hands to the service. The remaining methods derive a row's
 * service and label from its utility code.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Utility } from '@vesk-common/enums/fornitura';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { ServiceSignComponent } from '@vesk-common/service-sign/service-sign.component';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { UseBanche } from '@vesk-front/banche/store/banche.actions';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { Contratto } from '../../models/contratto';
import { ContrattiService } from '../../services/contratti.service';

/**
 * `serviceOf` uses the keys as the list of known utilities, so a new entry changes its result as
 * well as the label.
 */
const POINT_LABELS: Partial<Record<string, string>> = { EE: 'POD', GAS: 'PDR' };

/** The customer's contract lines: all of them, or those that a bank mandate or a card pays. */
@Component({
  selector: 'zel-lista-contratti, [zel-lista-contratti]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    ServiceSignComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  templateUrl: './lista-contratti.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListaContrattiComponent {
  /** Without it no contracts are loaded. */
  readonly tableConfig = input<TableConfig>();
  /**
   * Null becomes undefined in the query, whose type allows no null here. Neither filters by state.
   */
  readonly macroStati = input<number[] | null>();
  /**
   * Null and 0 both leave out the filter, because the service drops falsy ids.
   */
  readonly idBancaSelected = input<number | null>();
  readonly idCreditcardSelected = input<number | string | null>();
  readonly stickers = input<StickersSelection | null>();
  /** Contracts to show: 0 of the current customer record, 1 of the other records, 2 of all records. */
  readonly visibilitaEstesaCapogruppo = input<number | null>();

  private readonly contratti = inject(ContrattiService);
  /**
   * Takes the signal and not its value, so the records can follow a later change of the input.
   */
  private readonly idAnagrafiche = followAnagrafiche(this.visibilitaEstesaCapogruppo);

  protected readonly table = injectTable('[contratto] lista-contratti', this.tableConfig);
  /**
   * Without a configuration the computed value is undefined, and no contracts are requested. Once
   * there is one, each signal read here is a dependency: changing the bank from 7 to 8 gives a new
   * query with `idBanca` 8.
   */
  protected readonly rows = followSelection(
    computed(
      () =>
        this.tableConfig() && {
          idAnagrafiche: this.idAnagrafiche(),
          macrostati: this.macroStati() ?? undefined,
          properties: this.table.properties(),
          idBanca: this.idBancaSelected(),
          idCreditcard: this.idCreditcardSelected(),
          stickers: this.stickers(),
        },
    ),
    (query) => this.contratti.getContratti(query),
  );

  /**
   * The row and the store spell the id differently: `idrigaContratto` here becomes
   * `idRigaContratto` in the action.
   */
  protected readonly useContratto = ({ idrigaContratto }: Contratto) =>
    new UseFornitura({ idRigaContratto: idrigaContratto }, 'local');
  protected readonly useSede = ({ idsede }: Contratto) => new UseFornitura({ idSede: idsede }, 'local');
  /**
   * A row whose `idbanca` is null gives the id 0.
   */
  protected readonly useBanca = ({ idbanca }: Contratto) => new UseBanche(idbanca ?? 0);

  /**
   * "EE" and "GAS" pass unchanged. A code without a label gives an empty string.
   */
  protected serviceOf({ codUtility }: Contratto): string {
    return codUtility in POINT_LABELS ? codUtility : '';
  }

  /**
   * "GAS" gives "PDR". An unknown code gets the label that names both kinds of point.
   */
  protected pointLabelOf({ codUtility }: Contratto): string {
    return POINT_LABELS[codUtility] ?? 'POD/PDR';
  }

  protected isGas({ codUtility }: Contratto): boolean {
    return codUtility === Utility.GAS;
  }
}

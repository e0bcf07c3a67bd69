/*
 * Lists sites in a table and prepares the store actions that select one of them. The customer's
 * ids, the site types and the table's configuration form one selection, from which SediService is
 * asked for the rows. Row commands use the two action factories to tell other components which
 * site, and if needed which declaration, was chosen.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SelectionLinkComponent } from '@vesk-common/selection-link/selection-link.component';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { injectTable } from '@vesk-common/table/inject-table';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { TipiSedeComponent } from '@vesk-front/sede/components/tipi-sede/tipi-sede.component';
import { Sede } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { DECLARATION_STATE } from '../../models/dichiarazione-catastale';
import { DichiarazioniCatastaliService } from '../../services/dichiarazioni-catastali.service';

/** The customer's sites, with the state of their cadastral declarations. */
@Component({
  selector: 'zel-lista-dati-catastali, [zel-lista-dati-catastali]',
  imports: [
    DaloTableFulltextFilterComponent,
    SelectionLinkComponent,
    TipiSedeComponent,
    VeskDaloTableComponent,
    VeskTableColumnDirective,
  ],
  templateUrl: './lista-dati-catastali.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListaDatiCatastaliComponent {
  /** Without it the table is empty. */
  readonly tblConfig = input<TableConfig>();
  readonly tipiSede = input<number[] | null>();

  private readonly sedi = inject(SediService);
  private readonly idAnagrafiche = followAnagrafiche();

  protected readonly dichiarazioni = inject(DichiarazioniCatastaliService);
  protected readonly table = injectTable('[dati-catastali] lista-dati-catastali', this.tblConfig);
  /**
   * DECLARATION_STATE is requested whatever the columns are, because DichiarazioniCatastaliService
   * judges a row by these fields. Without idstato a declaration could not be corrected, and
   * without dataDichiarazione it would count as made today.
   */
  protected readonly rows = followSelection(
    computed(() => this.tblConfig() && { ids: this.idAnagrafiche(), types: this.tipiSede() }),
    ({ ids, types }) => this.sedi.get(ids, types, [...DECLARATION_STATE, ...this.table.properties()]),
  );

  /**
   * Selects the site for a new or corrected declaration. A site without one gives a null
   * idDichiarazione: site 41 becomes { idDichiarazione: null, idSede: 41 }.
   */
  protected readonly useSede = ({ idsede, dichiarazioneCatastale }: Sede) =>
    new UseFornitura(
      { idDichiarazione: dichiarazioneCatastale?.iddichiarazione ?? null, idSede: idsede },
      'local',
    );
  /**
   * Selects the site alone, so the action has no idDichiarazione at all, not even null.
   */
  protected readonly openSede = ({ idsede }: Sede) => new UseFornitura({ idSede: idsede }, 'local');
}

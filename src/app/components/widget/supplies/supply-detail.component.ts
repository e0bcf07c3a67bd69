import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { MatCardModule } from '@angular/material/card';
import { MatIconModule } from '@angular/material/icon';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { Utility } from '@vesk-common/enums/fornitura/utility';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { StateMarkComponent } from '@vesk-common/state-mark/state-mark.component';
import { ValueTextPipe } from '@vesk-common/pipes/value-text.pipe';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { followRecord, followSelection } from '@vesk-common/loading/follow-selection';
import { Contratto } from '@vesk-front/contratto/models/contratto';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { UseFattura } from '@vesk-front/fatturazione/store/fatture.actions';
import { SupplySelection } from '@vesk-front/fornitura/store/fornitura.models';
import { getGlobalFornitura } from '@vesk-front/front-store-state';
import { InserimentoLetturaTriggerComponent } from '@vesk-front/lettura/components/inserimento-lettura/inserimento-lettura-trigger.component';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { DetailPages } from '../../common/detail-pages.service';
import { CardComponent } from '../../common/card/card.component';
import { HeadingComponent } from '../../common/heading/heading.component';

type Supply = Required<Pick<SupplySelection, 'idRigaContratto' | 'idSede'>>;

/** The current supply: its contract, its last invoice and, for gas, its last meter reading. */
@Component({
  selector: 'app-supply-detail',
  imports: [
    CardComponent,
    EmptyStateComponent,
    HeadingComponent,
    InserimentoLetturaTriggerComponent,
    LabelledRowComponent,
    LoadStateComponent,
    MatCardModule,
    MatIconModule,
    StateMarkComponent,
    ValueTextPipe,
  ],
  templateUrl: './supply-detail.component.html',
  styleUrl: './supply-detail.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplyDetailComponent {
  readonly linkToContratto = input<string>();
  readonly linkToBollette = input<string>();
  readonly linkToBolletta = input<string>();
  readonly linkToLetture = input<string>();
  readonly externalFornituraSelector = input<boolean | undefined>(true);
  readonly letturePrecedenti = input<number | string>();
  readonly tableConfig = input<TableConfig>();

  private readonly store = inject(Store);
  private readonly details = inject(DetailPages);
  private readonly contratti = inject(ContrattiService);
  private readonly bollette = inject(FattureService);
  private readonly sedi = inject(SediService);

  private readonly idAnagrafiche = followAnagrafiche();

  protected readonly arrowIcon =
    inject(APP_CONFIG).layoutType === LayoutType.Android ? 'arrow_forward' : 'arrow_forward_ios';

  /** The last selection with a contract line and a site. Selections without them are ignored. */
  protected readonly supply = linkedSignal<SupplySelection, Supply | undefined>({
    source: this.store.selectSignal(getGlobalFornitura),
    computation: (selection, previous) => (isSupply(selection) ? selection : previous?.value),
  });

  protected readonly contratto = followRecord(this.supply, ({ idRigaContratto }) =>
    this.contratti.getDettaglio(idRigaContratto, [
      'prodotto',
      'tipoPagamento',
      'codUtility',
      'statoRiga',
      'idmacroStato',
    ]),
  );

  /** Loads one invoice. An unpaid one comes before newer ones that are paid. */
  protected readonly fatture = followSelection(this.supply, ({ idSede }) =>
    this.bollette.get({
      idAnagrafiche: this.idAnagrafiche(),
      idSedi: [idSede],
      properties: ['compDal', 'compAl', 'importo', 'statoPagamento', 'codiceStatoPagamento'],
      first: 1,
      sort: 'codiceStatoPagamento, dataEmissione desc',
    }),
  );

  /** Stays as it was while another contract loads, so that the section with readings doesn't disappear. */
  protected readonly isSedeGas = linkedSignal<Contratto | 'loading' | undefined, boolean>({
    source: () => (this.contratto.isLoading() ? 'loading' : this.contratto.value()),
    computation: (contratto, previous) =>
      contratto === 'loading' ? (previous?.value ?? false) : contratto?.codUtility === Utility.GAS,
  });

  protected readonly letture = followSelection(
    computed(() => (this.isSedeGas() && !this.contratto.isLoading() ? this.supply() : undefined)),
    ({ idSede }) => this.sedi.getLettureGas(idSede, 1).pipe(map((site) => site?.letturaGas ?? [])),
  );

  protected openContratto({ idRigaContratto, idSede }: Supply, codUtility: string): void {
    this.details.openSupply(this.linkToContratto(), { local: { idRigaContratto, idSede, codUtility } });
  }

  protected openFattura(idfattura: number): void {
    this.details.open(this.linkToBolletta(), new UseFattura(idfattura));
  }
}

function isSupply(selection: SupplySelection): selection is Supply {
  return Boolean(selection.idRigaContratto && selection.idSede);
}

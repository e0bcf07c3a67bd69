/*
 * Turns the enabled kinds of measures into tabs and supplies the withdrawal points of the followed
 * customers. `enable` filters the tabs, `chosen` follows from the tabs, and `built` collects each
 * kind that has been chosen. The points depend on the customer ids instead, so changing the tab
 * doesn't load them again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { MatTabsModule } from '@angular/material/tabs';
import { map } from 'rxjs';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { TipoMisura } from '@vesk-common/misure-elettriche';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { chosenItem, followOptions } from '@vesk-common/loading/options';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { MisureShowConfig } from '../../models/misure';
import { DatiCosPhiComponent } from '../cosphi/dati-cosphi.component';
import { DatiCurveComponent } from '../curve/dati-curve.component';
import { DatiFasceComponent } from '../fasce/dati-fasce.component';
import { DatiSbilancioComponent } from '../sbilancio/dati-sbilancio.component';

/**
 * The order here is the order of the tabs. A kind that is enabled but not listed gets no tab.
 */
const TABS = [
  { kind: TipoMisura.MisureHH, label: 'Misure' },
  { kind: TipoMisura.CosPhi, label: 'Cos φ' },
  { kind: TipoMisura.Fasce, label: 'Fasce' },
  { kind: TipoMisura.Sbilancio, label: 'Sbilancio' },
];

/** The measures of the customer's sites, with a tab for each kind. */
@Component({
  selector: 'zel-misure-elettriche-container, [zel-misure-elettriche-container]',
  imports: [
    DatiCosPhiComponent,
    DatiCurveComponent,
    DatiFasceComponent,
    DatiSbilancioComponent,
    MatTabsModule,
  ],
  templateUrl: './misure-elettriche-container.component.html',
  styleUrl: './misure-elettriche-container.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [QorResponsiveContainer],
})
export class MisureElettricheContainerComponent {
  /** The kinds of measures that the page shows. */
  readonly enable = input<Partial<Record<string, boolean>>>({});
  readonly show = input<MisureShowConfig>({});
  readonly table = input<Partial<Record<string, TableConfig>>>({});
  /** Limits of the power factor, below which energy costs more. */
  readonly phiSoglie = input<readonly number[]>();

  private readonly sediService = inject(SediService);
  /**
   * The function delays reading `show`, which has only its default value while the fields are
   * being set up.
   */
  private readonly idAnagrafiche = followAnagrafiche(() => this.show().visibilitaEstesaCapogruppo);

  protected readonly kinds = TipoMisura;
  /**
   * A kind that `enable` doesn't mention is off, so the default `{}` gives no tabs.
   */
  protected readonly tabs = computed(() => TABS.filter(({ kind }) => this.enable()[kind]));
  protected readonly chosen = chosenItem(this.tabs, ({ kind }) => kind);
  /** The kinds that were shown before. Others aren't rendered yet. */
  protected readonly built = linkedSignal<TipoMisura | undefined, ReadonlySet<TipoMisura | undefined>>({
    source: () => this.chosen()?.kind,
    // Choosing CosPhi and then Fasce gives {CosPhi}, then {CosPhi, Fasce}; going back to CosPhi
    // removes nothing. The set is copied, because a signal doesn't notice a change inside the same
    // object.
    computation: (kind, previous) => new Set(previous?.value).add(kind),
  });
  /** Points without a POD have no measures. */
  protected readonly sedi$ = followOptions(this.idAnagrafiche, (ids) =>
    this.sediService.getPuntiPrelievo(ids).pipe(map((points) => points.filter(({ pod }) => pod))),
  );
}

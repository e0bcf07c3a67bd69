import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { LabelledRowComponent } from '@vesk-common/labelled-row/labelled-row.component';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { SedeRow } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { DetailPages } from '../../common/detail-pages.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { PagedDataSource } from '../../common/paged-data-source';

const PROPERTIES = ['descrizioneSede', 'indirizzo', 'cap', 'localita', 'provincia', 'nazione', 'tipiSede'];

/** The page "Sedi": the customer's sites. */
@Component({
  selector: 'app-locations-list, [app-locations-list]',
  imports: [ItemDirective, LabelledRowComponent, ListComponent, ListRowComponent],
  template: `
    <app-list emptyIcon="room" emptyText="Nessuna sede" [rowHeight]="116">
      <button
        *appItem="let sede of locations"
        app-list-row
        type="button"
        icon="room"
        [primary]="sede.indirizzo"
        [secondary]="(sede.localita ?? '') + ' ' + (sede.provincia ?? '')"
        (click)="goToDetail(sede)"
      >
        <zel-labelled-row label="ID">{{ sede.idsede }}</zel-labelled-row>
        <zel-labelled-row label="Tipo sede">{{ sede.tipiSede }}</zel-labelled-row>
      </button>
    </app-list>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocationsListComponent {
  /** Types of the sites to show. Without any, all are shown. */
  readonly locationTypes = input<number[]>([]);
  readonly detailUrl = input<string>();
  readonly stickers = input<StickersSelection>();

  private readonly service = inject(SediService);
  private readonly details = inject(DetailPages);
  private readonly idAnagrafiche = followAnagrafiche();

  protected readonly locations = new PagedDataSource(() =>
    this.service.get(this.idAnagrafiche(), this.locationTypes(), PROPERTIES, this.stickers()),
  );

  protected goToDetail({ idsede: idSede }: SedeRow): void {
    this.details.openSupply(this.detailUrl(), { local: { idSede } });
  }
}

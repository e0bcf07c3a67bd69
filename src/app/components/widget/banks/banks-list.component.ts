import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { BankMandate } from '@vesk-front/banche/models/bank-mandate';
import { BancheService } from '@vesk-front/banche/services/banche.service';
import { UseBanche } from '@vesk-front/banche/store/banche.actions';
import { DetailPages } from '../../common/detail-pages.service';
import { ItemDirective } from '../../common/item.directive';
import { ListComponent } from '../../common/list/list.component';
import { ListRowComponent } from '../../common/list/list-row.component';
import { PagedDataSource } from '../../common/paged-data-source';

/** The page "Banche": the bank accounts from which the customer's bills are paid. */
@Component({
  selector: 'app-banks-list, [app-banks-list]',
  imports: [ItemDirective, ListComponent, ListRowComponent],
  template: `
    <app-list emptyIcon="account_balance" emptyText="Nessuna banca">
      <button
        *appItem="let bank of banks"
        app-list-row
        type="button"
        icon="account_balance"
        [primary]="bank.descrizioneAbi"
        [secondary]="bank.iban"
        (click)="goToDetail(bank)"
      >
        {{ bank.statoAllineamento }}
      </button>
    </app-list>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BanksListComponent {
  readonly detailUrl = input<string>();

  private readonly service = inject(BancheService);
  private readonly details = inject(DetailPages);

  private readonly idAnagrafiche = followAnagrafiche();

  protected readonly banks = new PagedDataSource(() =>
    this.service.getBanche(
      this.idAnagrafiche()[0] ?? '',
      null,
      ['descrizioneAbi', 'iban', 'statoAllineamento'],
      undefined,
      undefined,
      'statoAllineamento asc, descrizioneAbi asc',
    ),
  );

  protected goToDetail({ idbanca }: BankMandate): void {
    this.details.open(this.detailUrl(), new UseBanche(idbanca));
  }
}

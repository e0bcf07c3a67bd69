import { Directive, Signal, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { UseFattura } from '@vesk-front/fatturazione/store/fatture.actions';
import { DetailPages } from '../../common/detail-pages.service';
import { InvoicesDataSource } from './invoices-data-source';

/** Loads the invoices of the carousel and the list, and opens the page of one. */
@Directive()
export abstract class InvoicesComponent {
  abstract readonly paymentStates: Signal<string[] | undefined>;
  readonly detailUrl = input<string>();
  readonly sort = input<string>();
  readonly stickers = input<StickersSelection>();

  protected abstract readonly properties: string[];
  /** The site whose invoices are shown. Without one, those of all sites are. */
  protected abstract readonly idSede: Signal<number | undefined>;

  protected readonly store = inject(Store);
  protected readonly service = inject(FattureService);
  protected readonly idAnagrafiche = followAnagrafiche();

  protected readonly fatture = new InvoicesDataSource(this.service, () => {
    const idSede = this.idSede();
    return {
      idAnagrafiche: this.idAnagrafiche(),
      idSedi: idSede ? [idSede] : [],
      statiPagamento: this.paymentStates(),
      properties: this.properties,
      stickerBitmask: this.stickers(),
      sort: this.sort(),
    };
  });

  private readonly details = inject(DetailPages);

  protected goToDetail({ idfattura }: Fattura): void {
    this.details.open(this.detailUrl(), new UseFattura(idfattura));
  }
}

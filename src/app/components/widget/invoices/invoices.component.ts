import { DestroyRef, Directive, Signal, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { StickersSelection } from '@vesk-common/stickers/models/stickers-selection';
import { getAnagraficheForService } from '@vesk-common/utils/auth-anagrafica';
import { getAuth } from '@vesk-common/utils/store-keys';
import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { UseFattura } from '@vesk-front/fatturazione/store/fatture.actions';
import { DetailPages } from '../../common/detail-pages.service';
import { InvoicesDataSource } from './invoices-data-source';

/** What the carousel and the list of invoices have in common: which invoices they show, and the way to one. */
@Directive()
export abstract class InvoicesComponent {
  abstract readonly paymentStates: Signal<string[] | undefined>;
  readonly detailUrl = input<string>();
  readonly sort = input<string>();
  readonly stickers = input<StickersSelection>();

  protected readonly fatture = signal<InvoicesDataSource | undefined>(undefined);

  protected readonly store = inject(Store);
  protected readonly service = inject(FattureService);
  protected readonly destroyRef = inject(DestroyRef);
  protected readonly idAnagrafiche = getAnagraficheForService(this.store.selectSignal(getAuth)(), 0);

  private readonly details = inject(DetailPages);

  constructor() {
    this.service.changed$.pipe(takeUntilDestroyed()).subscribe(() => this.fatture()?.refresh());
  }

  protected load(properties: string[], idSede?: number): void {
    const query = {
      idAnagrafiche: this.idAnagrafiche,
      idSedi: idSede ? [idSede] : [],
      statiPagamento: this.paymentStates(),
      properties,
      stickerBitmask: this.stickers(),
      sort: this.sort(),
    };
    this.fatture.set(new InvoicesDataSource(this.service, query, 100));
  }

  protected goToDetail({ idfattura }: Fattura): void {
    this.details.open(this.detailUrl(), new UseFattura(idfattura));
  }
}

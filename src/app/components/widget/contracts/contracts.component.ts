import { Directive, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { followAnagrafiche } from '@vesk-common/auth/auth-anagrafica';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { ContractsDataSource } from './contracts-data-source';

/** Loads the contract lines of the carousel and the list. */
@Directive()
export abstract class ContractsComponent {
  /** States of the contracts to show. Without any, all are shown. */
  readonly macroStati = input<number[]>();
  readonly codUtilities = input<string | string[]>();
  readonly lastContrattoSede = input<boolean>();
  readonly stickers = input<StickersSelection>();
  readonly pageSize = input(100);
  readonly sort = input<string>();

  protected readonly store = inject(Store);
  private readonly idAnagrafiche = followAnagrafiche();

  protected readonly contratti = new ContractsDataSource(
    inject(ContrattiService),
    () => ({
      idAnagrafiche: this.idAnagrafiche(),
      macrostati: this.macroStati(),
      lastContrattoSede: this.lastContrattoSede(),
      codUtility: this.codUtilities(),
      stickers: this.stickers(),
      sort: this.sort(),
    }),
    this.pageSize,
  );
}

/*
 * Shows customer records by name and reports the id of the one that is picked. The records pass
 * through a chain of signals: they are tidied and sorted, then narrowed by the search, then split
 * into parts for display. Choosing has no effect on the session here; the parent acts on the
 * output.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButtonModule } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIconModule } from '@angular/material/icon';
import { MatInputModule } from '@angular/material/input';
import { MatListModule } from '@angular/material/list';
import { Store } from '@ngrx/store';
import { AnagraficaInfo } from '@vesk-common/auth/auth.models';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { ListPartDirective, splitRows } from '@vesk-common/list-part/list-part.directive';
import { toCapitalCase } from '@vesk-common/text/capital-case';
import { VeskSearchDirective } from '@vesk-common/search/search.directive';
import { getAuth } from '@vesk-common/auth/session-selectors';

/** A list of customer records, with a search if there are five or more. */
@Component({
  selector: 'zel-anagrafica-list',
  imports: [
    EmptyStateComponent,
    ListPartDirective,
    MatButtonModule,
    MatFormFieldModule,
    MatIconModule,
    MatInputModule,
    MatListModule,
    ReactiveFormsModule,
    VeskSearchDirective,
  ],
  templateUrl: './anagrafica-list.component.html',
  styles: `
    :host {
      --mat-form-field-outlined-container-shape: 28px;

      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 16px;
    }

    mat-action-list {
      padding: 8px;
      border-radius: var(--mat-sys-corner-large);
      background: var(--mat-sys-surface);
    }

    [mat-list-item] {
      --mat-focus-indicator-border-radius: 20px;

      --mat-list-list-item-one-line-container-height: auto;

      border-radius: 20px;
    }

    /* Names wrap, because many differ only in their last words. */
    .name {
      display: block;
      padding-block: 12px;
      white-space: normal;
      overflow-wrap: anywhere;
    }

    [aria-pressed='true'] {
      background: var(--mat-sys-primary-container);

      mat-icon {
        display: block;
        color: var(--mat-sys-primary);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AnagraficaListComponent {
  readonly anagrafiche = input.required<readonly AnagraficaInfo[]>();
  readonly selected = output<number>();

  protected readonly auth = inject(Store).selectSignal(getAuth);
  /**
   * `map` makes a new array of copies, so sorting leaves the parent's input as it was. A missing
   * name is replaced by a string to keep the comparison between strings. The order is that of
   * character codes, not of a language: "Zeta" comes before "Èlite". For "Beta" against "Alfa" the
   * result is 1 - 0 = 1, which puts "Beta" second, and equal names give 0 and keep their order.
   */
  protected readonly sorted = computed(() =>
    this.anagrafiche()
      .map((anagrafica) => ({ ...anagrafica, ragSoc: toCapitalCase(anagrafica.ragSoc) ?? '' }))
      .sort((a, b) => Number(a.ragSoc > b.ragSoc) - Number(a.ragSoc < b.ragSoc)),
  );
  /**
   * Writable, so that a search can put its matches here, yet tied to `sorted`: when the records
   * change, it starts again from the full list.
   */
  protected readonly found = linkedSignal(() => this.sorted());
  protected readonly parts = computed(() => splitRows(this.found()));
  protected readonly search = new FormControl('');
  /**
   * The id and the name form one text, such as "1001_Rossi", so a record can be found by either.
   */
  protected readonly searchSettings = {
    searchText: ({ idAnagrafica, ragSoc }: AnagraficaInfo) => `${idAnagrafica}_${ragSoc}`,
  };
}

import { ChangeDetectionStrategy, Component, OnDestroy, OnInit, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButtonModule } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIconModule } from '@angular/material/icon';
import { MatInputModule } from '@angular/material/input';
import { MatListModule } from '@angular/material/list';
import { Store } from '@ngrx/store';
import { ChangeAnagrafica } from '@vesk-common/auth/store/auth.actions';
import { AnagraficaInfo } from '@vesk-common/auth/store/auth.models';
import { toCapitalCase } from '@vesk-common/helpers';
import { VeskSearchDirective } from '@vesk-common/search/search.directive';
import { getAuth } from '@vesk-common/utils/store-keys';
import { resetCurrentTitle, setCurrentTitle } from '../../navigation/store/navigation.actions';

/** The customer records that the user may act for. Choosing one starts the app anew with it. */
@Component({
  selector: 'app-select-anagrafica',
  imports: [
    MatButtonModule,
    MatFormFieldModule,
    MatIconModule,
    MatInputModule,
    MatListModule,
    ReactiveFormsModule,
    VeskSearchDirective,
  ],
  templateUrl: './select-anagrafica.component.html',
  styleUrl: './select-anagrafica.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectAnagraficaComponent implements OnInit, OnDestroy {
  private readonly store = inject(Store);

  protected readonly anagrafiche = sortedByName(this.store.selectSignal(getAuth)().shared?.anagrafica ?? []);
  protected readonly shown = signal(this.anagrafiche);
  protected readonly search = new FormControl('');
  protected readonly searchSettings = {
    searchText: ({ idAnagrafica, ragSoc }: AnagraficaInfo) => `${idAnagrafica}_${ragSoc}`,
  };

  /** Not in the constructor: the end of the navigation that opens the page resets the title. */
  ngOnInit(): void {
    this.store.dispatch(setCurrentTitle({ currentTitle: 'Cambia Anagrafica' }));
  }

  ngOnDestroy(): void {
    this.store.dispatch(resetCurrentTitle());
  }

  protected onSearch(anagrafiche: AnagraficaInfo[]): void {
    this.shown.set(anagrafiche);
  }

  protected selectAnagrafica(idAnagrafica: number): void {
    this.store.dispatch(new ChangeAnagrafica(idAnagrafica));
  }
}

function sortedByName(anagrafiche: AnagraficaInfo[]): AnagraficaInfo[] {
  return anagrafiche
    .map((anagrafica) => ({ ...anagrafica, ragSoc: toCapitalCase(anagrafica.ragSoc) }))
    .sort((one, other) => Number(one.ragSoc > other.ragSoc) - Number(one.ragSoc < other.ragSoc));
}

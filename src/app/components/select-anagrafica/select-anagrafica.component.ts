import { ChangeDetectionStrategy, Component, OnDestroy, OnInit, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { ChangeAnagrafica } from '@vesk-common/auth/store/auth.actions';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { AnagraficaListComponent } from '@vesk-front/user-info/components/anagrafica-list/anagrafica-list.component';
import { resetCurrentTitle, setCurrentTitle } from '../../navigation/store/navigation.actions';

/** The customer records that the user may act for. A choice restarts the app with that record. */
@Component({
  selector: 'app-select-anagrafica',
  imports: [AnagraficaListComponent, BaseLoaderComponent],
  template: `
    @if (isChanging()) {
      <zel-loader message="Cambio in corso..." [isLoading]="true" [isAbsolute]="false" />
    } @else {
      <h2>Scegli una anagrafica</h2>
      <zel-anagrafica-list [anagrafiche]="anagrafiche" (selected)="selectAnagrafica($event)" />
    }
  `,
  styleUrl: './select-anagrafica.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SelectAnagraficaComponent implements OnInit, OnDestroy {
  private readonly store = inject(Store);

  /** True from the choice until the app restarts. */
  protected readonly isChanging = signal(false);
  protected readonly anagrafiche = this.store.selectSignal(getAuth)().shared?.anagrafica ?? [];

  /** Not in the constructor, because the navigation that opens the page resets the title when it ends. */
  ngOnInit(): void {
    this.store.dispatch(setCurrentTitle({ currentTitle: 'Cambia Anagrafica' }));
  }

  ngOnDestroy(): void {
    this.store.dispatch(resetCurrentTitle());
  }

  protected selectAnagrafica(idAnagrafica: number): void {
    this.isChanging.set(true);
    this.store.dispatch(new ChangeAnagrafica(idAnagrafica));
  }
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { TreeNavComponent } from '../../navigation/components/tree-nav/tree-nav.component';
import { UserStatusBoxComponent } from '../../navigation/components/user-status-box/user-status-box.component';

/** The menu page: the user, the app's sections, the sign-out, and a link to the user's other customer records. */
@Component({
  selector: 'app-navigation-tree',
  imports: [BaseLoaderComponent, MatButtonModule, RouterLink, TreeNavComponent, UserStatusBoxComponent],
  template: `
    @if (auth().user) {
      <app-user-status-box />
      <app-tree-nav />
      @if (anagraficheAmministrabili().length > 1) {
        <a matButton="tonal" routerLink="/select-anagrafica">CAMBIA ANAGRAFICA</a>
      }
    } @else {
      <zel-loader message="Uscita in corso..." [isLoading]="true" [isAbsolute]="false" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      padding: 0 16px 32px;
    }

    a {
      justify-self: center;
      margin-top: 32px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavigationTreeComponent {
  protected readonly auth = inject(Store).selectSignal(getAuth);
  protected readonly anagraficheAmministrabili = computed(() => this.auth().shared?.anagrafica ?? []);
}

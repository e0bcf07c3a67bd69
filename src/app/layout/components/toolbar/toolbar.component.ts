/*
 * Derives what the toolbar shows from the completed path, the title in the store and the app's
 * configuration. The inputs come from the surrounding frame, which decides whether a back button
 * is wanted and which icon it has. Going back either opens a fixed address or is left to the
 * history service.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { MatToolbarModule } from '@angular/material/toolbar';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { HistoryService } from '../../../navigation/services/history.service';
import { getCurrentTitle } from '../../../navigation/store/navigation.store';
import { completedPath } from '../../completed-path';
import { FornituraToolbarComponent } from '../fornitura/fornitura-toolbar.component';

/** The page's title or the logo, and a back button. */
@Component({
  selector: 'app-toolbar',
  imports: [FornituraToolbarComponent, MatButtonModule, MatIconModule, MatToolbarModule],
  templateUrl: './toolbar.component.html',
  styleUrl: './toolbar.component.scss',
  host: { role: 'banner', '[class.is-home]': 'isHome()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToolbarComponent {
  readonly showNav = input(false);
  readonly showBack = input(false);
  readonly backIcon = input('arrow_back');
  /** The address that the back button opens. Without one, the button goes back in the history. */
  readonly backUrl = input<string | null>(null);
  readonly navClicked = output();

  private readonly router = inject(Router);
  private readonly history = inject(HistoryService);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly path = completedPath();

  protected readonly appTitle = this.appConfig.appTitle;
  /**
   * Comes from the configuration and not from the frame that contains the toolbar.
   */
  protected readonly isIOS = this.appConfig.layoutType === LayoutType.IOS;
  /**
   * Also sets the host's `is-home` class, so the styles can tell the home page apart.
   */
  protected readonly isHome = computed(() => this.path() === '/');
  protected readonly title = inject(Store).selectSignal(getCurrentTitle);
  /**
   * A title of spaces counts as missing, so the logo takes its place.
   */
  protected readonly showLogo = computed(() => !this.title()?.trim());

  protected goBack(): void {
    const address = this.backUrl();
    // An empty address is treated like null and goes back in the history.
    if (address) {
      // `void` marks that the result of the navigation isn't awaited.
      void this.router.navigateByUrl(address);
    } else {
      this.history.back();
    }
  }
}

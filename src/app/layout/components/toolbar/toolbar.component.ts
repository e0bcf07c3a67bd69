import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';
import { MatIconModule } from '@angular/material/icon';
import { MatToolbarModule } from '@angular/material/toolbar';
import { Router } from '@angular/router';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/utils/page-location.service';
import { completedPath } from '../../completed-path';

/** The title of the screen or the logo, and the way back. */
@Component({
  selector: 'app-toolbar',
  imports: [MatButtonModule, MatIconModule, MatToolbarModule],
  templateUrl: './toolbar.component.html',
  styleUrl: './toolbar.component.scss',
  host: { role: 'banner', '[class.is-home]': 'isHome()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToolbarComponent {
  readonly showNav = input(false);
  readonly showBack = input(false);
  readonly backIcon = input('arrow_back');
  /** Where the back button goes, when not one step back in the history. */
  readonly backUrl = input<string | null>(null);
  readonly navClicked = output();

  private readonly router = inject(Router);
  private readonly location = inject(PageLocation);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly path = completedPath();

  protected readonly appTitle = this.appConfig.appTitle;
  protected readonly isIOS = this.appConfig.layoutType === LayoutType.IOS;
  protected readonly isHome = computed(() => this.path() === '/');
  protected readonly title = computed(() => '');

  protected goBack(): void {
    const address = this.backUrl();
    if (address) {
      void this.router.navigateByUrl(address);
    } else {
      this.location.back();
    }
  }
}

/*
 * Gives the shared frame its iOS look by setting the two values that `Shell` leaves abstract.
 * Markup and styles come from the shell folder, and the logic is inherited, so changes to the
 * frame's structure belong there.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { LoadingBarsComponent } from '@vesk-common/loading/components/loading-bars/loading-bars.component';
import { BottomNavComponent } from '../../../navigation/components/bottom-nav/bottom-nav.component';
import { Shell } from '../shell/shell';
import { ToolbarComponent } from '../toolbar/toolbar.component';

@Component({
  selector: 'app-layout-ios',
  imports: [BottomNavComponent, LoadingBarsComponent, RouterOutlet, ToolbarComponent],
  templateUrl: '../shell/shell.html',
  styleUrl: '../shell/shell.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IOSComponent extends Shell {
  /**
   * The spec of the layout switch looks for this class.
   */
  protected readonly containerClass = 'ios-app-container';
  protected readonly backIcon = 'arrow_back_ios';
}

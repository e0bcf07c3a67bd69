import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatRipple } from '@angular/material/core';
import { MatIconModule } from '@angular/material/icon';
import { APP_CONFIG, LayoutType } from '@vesk-common/tokens/app-config.token';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';

/** A row that is a button: an icon, lines of text, and an icon that tells what a tap does. */
@Component({
  selector: 'button[app-list-row]',
  imports: [MatIconModule, VeskAppIconComponent],
  template: `
    @if (codUtility(); as service) {
      <app-icon [icon]="service" />
    } @else {
      <mat-icon class="sign" fontSet="material-icons-round">{{ icon() }}</mat-icon>
    }
    <span class="lines">
      <span class="primary">{{ primary() }}</span>
      <span class="secondary">{{ secondary() }}</span>
      <ng-content />
    </span>
    <mat-icon class="arrow" fontSet="material-icons-round">{{ action() }}</mat-icon>
  `,
  styleUrl: './list-row.component.scss',
  hostDirectives: [MatRipple],
  host: { type: 'button', '[class.is-ios]': 'isIOS' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListRowComponent {
  /** The service whose icon is shown at the start. Without one, `icon` is shown. */
  readonly codUtility = input<string | null>();
  readonly icon = input<string>();
  readonly primary = input<string | null>();
  readonly secondary = input<string | number | null>();
  /** The icon at the end. */
  readonly action = input('chevron_right');

  protected readonly isIOS = inject(APP_CONFIG).layoutType === LayoutType.IOS;
}

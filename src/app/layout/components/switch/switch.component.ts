/*
 * Picks one of two frame components from the `layout` input and passes `hasFornituraSelector` on
 * to it. Without a layout the Android frame is drawn, while a value outside the two cases leaves
 * the element empty.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LayoutType } from '@vesk-common/tokens/app-config.token';
import { AndroidComponent } from '../android/android.component';
import { IOSComponent } from '../ios/ios.component';

/** Frames every page in the style of Android or iOS. */
@Component({
  selector: 'app-layout',
  imports: [AndroidComponent, IOSComponent],
  template: `
    @switch (layout() || LayoutType.Android) {
      @case (LayoutType.Android) {
        <app-layout-android [hasFornituraSelector]="hasFornituraSelector()" />
      }
      @case (LayoutType.IOS) {
        <app-layout-ios [hasFornituraSelector]="hasFornituraSelector()" />
      }
    }
  `,
  styles: ':host, :host > * { display: block; height: 100% }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SwitchComponent {
  readonly layout = input<LayoutType>();
  readonly hasFornituraSelector = input(false);

  /**
   * A template can reach only members of its class, so the enum is repeated here.
   */
  protected readonly LayoutType = LayoutType;
}

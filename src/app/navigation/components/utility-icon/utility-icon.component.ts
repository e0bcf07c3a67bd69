import { ChangeDetectionStrategy, Component, OnInit, input } from '@angular/core';
import { utilityGlyph } from '@vesk-front/common/components/utility-icon/utility-glyph';
import { VeskAppIconComponent } from '../icon/icon.component';

/** A service as a glyph, whatever the app shows elsewhere. */
@Component({
  selector: 'app-utility-icon',
  imports: [VeskAppIconComponent],
  template: '<app-icon [icon]="iconName" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppUtilityIconComponent implements OnInit {
  readonly codUtility = input<string>();

  protected iconName = '';

  ngOnInit(): void {
    this.iconName = utilityGlyph(this.codUtility());
  }
}

import { ChangeDetectionStrategy, Component, OnInit, input } from '@angular/core';
import { VeskAppIconComponent } from '../icon/icon.component';

const GLYPHS: Partial<Record<string, string>> = {
  EE: 'lamp',
  E: 'lamp',
  GAS: 'gas_flame',
  G: 'gas_flame',
};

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
    this.iconName = GLYPHS[this.codUtility() ?? ''] ?? 'settings';
  }
}

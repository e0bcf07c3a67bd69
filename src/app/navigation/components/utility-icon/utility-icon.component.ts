/*
 * Looks up the glyph name for a service code at initialization and passes it to the app's icon
 * component.
 */
import { ChangeDetectionStrategy, Component, OnInit, input } from '@angular/core';
import { utilityGlyph } from '@vesk-front/common/components/utility-icon/utility-glyph';
import { VeskAppIconComponent } from '../icon/icon.component';

/** Shows a service as a font icon, never as a picture. */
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
    // Done here because inputs have no value yet when the fields are initialized.
    this.iconName = utilityGlyph(this.codUtility());
  }
}

/*
 * Turns the code of a service into the name of a glyph and draws it, hidden from screen readers
 * and from translation, which would break the name.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { utilityGlyph } from './utility-glyph';

/** A service as a glyph of the host page's icon font. */
@Component({
  selector: 'zel-utility-icon',
  template: `
    <span
      class="vesk-icon utility-icon"
      aria-hidden="true"
      translate="no"
      [class.material-icons-round]="getIconName() === 'settings'"
      >{{ getIconName() }}</span
    >
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UtilityIconComponent {
  readonly codUtility = input<string | null>();

  /**
   * "GAS" gives "gas_flame". A missing or unknown code gives "settings", for which the template
   * adds the class of another font.
   */
  protected readonly getIconName = computed(() => utilityGlyph(this.codUtility()));
}

/*
 * Shows one field of a data set and lets the user start its editing. The text is computed from the
 * two inputs through `textOf`, which a subclass can override to change the wording without
 * touching the rest.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DetailSourceField } from '../../models/detail-config';
import { detailText } from '../../models/detail-definition';

/** A field of `vesk-detail` with a button that runs the field's `editFn`. */
@Component({
  selector: 'vesk-detail-editable-item',
  imports: [MatIcon, MatIconButton],
  templateUrl: './vesk-detail-editable-item.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDetailEditableItemComponent implements OnInit {
  readonly field = input<DetailSourceField>();
  readonly dataSet = input<object>();
  readonly hint = input<string | null>();
  readonly hintHidden = input(true);

  protected readonly text = computed(() => this.textOf(this.field(), this.dataSet()));

  /**
   * Checked once, after the first inputs are set. A missing input is only logged, and `textOf`
   * then copes with undefined.
   */
  ngOnInit(): void {
    if (!this.dataSet()) {
      console.error('Missing dataSet attribute');
    }
    if (!this.field()) {
      console.error('Missing field attribute');
    }
  }

  protected textOf(field?: DetailSourceField, dataSet?: object): unknown {
    return field && detailText(field, dataSet);
  }

  /**
   * The `editable` flag decides, so an `editFn` alone does nothing.
   */
  protected tryEdit({ editable, editFn }: DetailSourceField): void {
    if (editable) {
      editFn?.();
    }
  }
}

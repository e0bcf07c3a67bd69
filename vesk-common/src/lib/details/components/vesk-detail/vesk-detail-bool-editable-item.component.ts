/*
 * Shows a detail field as 'Sì', 'No' or 'Non specificato' by replacing only the text step of the
 * editable item it extends. Template, inputs and edit button behaviour stay those of the base
 * item.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DetailSourceField } from '../../models/detail-config';
import { detailValue } from '../../models/detail-definition';
import { VeskDetailEditableItemComponent } from './vesk-detail-editable-item.component';

/** An editable field that shows yes or no. */
@Component({
  selector: 'vesk-detail-bool-editable-item',
  imports: [MatIcon, MatIconButton],
  templateUrl: './vesk-detail-editable-item.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDetailBoolEditableItemComponent extends VeskDetailEditableItemComponent {
  protected override textOf(field?: DetailSourceField, dataSet?: object): string | undefined {
    const value = field && detailValue(field, dataSet);
    // The loose comparison catches null and undefined, also when there is no field. Other values
    // index the pair as numbers, so '1' gives 'Sì' and 2 gives undefined.
    return value == null ? 'Non specificato' : ['No', 'Sì'][Number(value)];
  }
}

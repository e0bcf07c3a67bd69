import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** An icon button for an action on a document. A style can make the area around it react to taps, too. */
@Component({
  selector: 'zel-document-action',
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      disabledInteractive
      [attr.aria-label]="label()"
      [disabled]="disabled()"
      [title]="tip() ?? label()"
    >
      <mat-icon fontSet="material-icons-round">{{ icon() }}</mat-icon>
    </button>
  `,
  host: { '(click)': 'disabled() || press.emit()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentActionComponent {
  readonly icon = input.required<string>();
  /** The action and the name of the document, for screen readers. */
  readonly label = input.required<string>();
  /** A shorter text for the tooltip. */
  readonly tip = input<string>();
  readonly disabled = input(false);
  readonly press = output();
}

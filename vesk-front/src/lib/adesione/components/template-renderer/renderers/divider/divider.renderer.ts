import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';

/** A line across the form. */
@Component({
  selector: 'zelk-divider-renderer',
  template: '<hr />',
  styles: `
    hr {
      margin: 0;
      border: 0;
      border-block-start: 1px solid var(--mat-sys-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DividerRenderer extends QorFormControlRendererBase {}

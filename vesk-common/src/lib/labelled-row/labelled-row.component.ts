/*
 * Draws a required label in bold, then a colon and whatever content the parent projects, so the
 * value may itself hold markup.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A value behind its label: "POD: IT001E48271635". */
@Component({
  selector: 'zel-labelled-row',
  template: '<strong>{{ label() }}</strong>: <ng-content />',
  styles: `
    :host {
      display: block;
    }

    strong {
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LabelledRowComponent {
  readonly label = input.required<string>();
}

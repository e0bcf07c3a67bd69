/*
 * Shows the value of one input under a fixed text, and passes each click on its button to the
 * parent as an event without a value.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButtonModule } from '@angular/material/button';

/** A widget for trying out views. */
@Component({
  selector: 'app-test',
  imports: [MatButtonModule],
  template: `
    <p>test works!</p>
    <p>viewId: {{ testInput() }}</p>
    <button matButton type="button" (click)="testEvent.emit()">Test</button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TestComponent {
  readonly testInput = input<unknown>();
  readonly testEvent = output();
}

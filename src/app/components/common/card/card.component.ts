import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatRipple } from '@angular/material/core';

/** A button that looks like a card. */
@Component({
  selector: 'button[app-card]',
  template: '<ng-content />',
  styleUrl: './card.component.scss',
  hostDirectives: [MatRipple],
  host: { type: 'button' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardComponent {}

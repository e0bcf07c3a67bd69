import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatRipple } from '@angular/material/core';

/** A card that opens something wherever it is tapped. */
@Component({
  selector: 'button[app-card]',
  template: '<ng-content />',
  styleUrl: './card.component.scss',
  hostDirectives: [MatRipple],
  host: { type: 'button' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardComponent {}

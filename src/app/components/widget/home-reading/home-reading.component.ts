import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { InserimentoLetturaTriggerComponent } from '@vesk-front/lettura/components/inserimento-lettura/inserimento-lettura-trigger.component';
import { HeadingComponent } from '../../common/heading/heading.component';

/** The section of the home page in which the customer enters a meter reading. */
@Component({
  selector: 'app-home-reading',
  imports: [HeadingComponent, InserimentoLetturaTriggerComponent],
  template: `
    <app-heading [title]="title()" [moreLink]="linkToLetture()" />
    <zel-inserimento-lettura
      [useCard]="true"
      [externalFornituraSelector]="externalFornituraSelector()"
      [letturePrecedenti]="letturePrecedenti()"
      [tableConfig]="tableConfig()"
    />
  `,
  styles: `
    :host {
      display: block;
      width: var(--app-home-card);
      margin: 0 auto 24px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeReadingComponent {
  readonly title = input('Autoletture Gas');
  readonly linkToLetture = input<string>();
  readonly externalFornituraSelector = input<boolean | undefined>(true);
  readonly letturePrecedenti = input<number | string>();
  readonly tableConfig = input<TableConfig>();
}

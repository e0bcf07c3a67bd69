import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { VeskDetailComponent } from '../details/components/vesk-detail/vesk-detail.component';
import { VeskDetailFieldDirective } from '../details/directives/vesk-detail-field.directive';
import { VeskDetailGroupTitleDirective } from '../details/directives/vesk-detail-group-title.directive';
import { DetailSourceConfigService } from '../details/providers/detail-source-config.service';

const FIELDS = [
  'pod',
  'pdr',
  'sedefornitura',
  'dataattivazione',
  'potenzaimpegnata',
  'btnTicketModificaDatiFatturazione',
];

/** An example of a detail in groups, with templates for one field and one title. */
@Component({
  selector: 'vesk-detail-demo',
  imports: [
    MatButton,
    MatIcon,
    MatIconButton,
    VeskDetailComponent,
    VeskDetailFieldDirective,
    VeskDetailGroupTitleDirective,
  ],
  template: `
    <vesk-detail [conf]="conf" [source]="source" [dataSet]="dataSet">
      <ng-template veskDetailField="btnTicketModificaDatiFatturazione">
        <button matButton="filled" type="button">FAI COSE</button>
      </ng-template>
      <ng-template veskDetailGroupTitle="scheda_gas" let-group="group">
        <h3 class="dalo-detail-card__title">
          {{ group.label }}
          <button matIconButton type="button" aria-label="Example icon-button with a heart icon">
            <mat-icon fontSet="material-icons-round">favorite</mat-icon>
          </button>
          <button matIconButton type="button" aria-label="Preferito">
            <mat-icon fontSet="material-icons-round">favorite</mat-icon>
          </button>
          <button matIconButton type="button" aria-label="Casa">
            <mat-icon fontSet="material-icons-round">home</mat-icon>
          </button>
        </h3>
      </ng-template>
    </vesk-detail>
  `,
  styles: ':host { display: block; padding: 16px }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskDetailDemoComponent {
  protected readonly conf = { grouped: true, fields: FIELDS.map((fieldRef) => ({ fieldRef })) };
  protected readonly source = inject(DetailSourceConfigService).getSource('[fornitura] dettaglio');
  protected readonly dataSet = {
    pdp: '03081000518832',
    sedeFornitura: "Via Giuseppe Garibaldi 145/B, 42121 Reggio Nell'Emilia",
    dataAttivazione: '01/02/2024',
    dataCessazione: null,
    potenzaImpegnata: '3 kW',
    utility: 'GAS',
  };
}

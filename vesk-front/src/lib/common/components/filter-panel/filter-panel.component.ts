import { ChangeDetectionStrategy, Component, contentChild, input, model, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatIcon } from '@angular/material/icon';
import { SediPickerComponent } from '../sedi-picker/sedi-picker.component';

/**
 * A panel with the filters of a list or a chart, and with a sites picker below them. Its button is disabled until the
 * sites are there, because they push it down, and a press on its old place would choose a site.
 */
@Component({
  selector: 'zel-filter-panel',
  imports: [MatButton, MatExpansionModule, MatIcon],
  template: `
    <mat-expansion-panel [(expanded)]="expanded">
      <mat-expansion-panel-header>
        <mat-panel-title>Filtri</mat-panel-title>
        <mat-panel-description>{{ description() }}</mat-panel-description>
      </mat-expansion-panel-header>
      <div class="fields"><ng-content /></div>
      <div class="sites"><ng-content select="zel-sedi-picker" /></div>
      <button
        matButton="filled"
        type="button"
        [disabled]="disabled() || sites()?.sedi()?.isLoading()"
        (click)="apply.emit()"
      >
        Applica filtri
        <mat-icon iconPositionEnd fontSet="material-icons-round">show_chart</mat-icon>
      </button>
    </mat-expansion-panel>
  `,
  styleUrl: './filter-panel.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterPanelComponent {
  readonly description = input.required<string>();
  readonly disabled = input(false);
  readonly expanded = model(false);
  readonly apply = output();

  protected readonly sites = contentChild(SediPickerComponent);
}

import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, contentChild, input } from '@angular/core';
import { MatCard } from '@angular/material/card';
import { QorChart } from '@vesk-common/charts/chart.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { loadAhead } from '@vesk-common/lazy/lazy-notice';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ExportButtonComponent } from '@vesk-front/common/components/export-actions/export-button.component';
import { ConsumiFiltersComponent } from '../filters/consumi-filters.component';
import { ConsumiView } from './consumi-view';

/** Shows filters, progress and chart of a view. The template inside is its table. */
@Component({
  selector: 'zel-consumi-frame',
  imports: [
    BaseLoaderComponent,
    ConsumiFiltersComponent,
    ExportButtonComponent,
    LoadStateComponent,
    MatCard,
    NgTemplateOutlet,
    QorChart,
  ],
  templateUrl: './consumi-frame.component.html',
  styleUrl: './consumi-frame.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumiFrameComponent<T extends object> {
  readonly view = input.required<ConsumiView<T>>();

  protected readonly table = contentChild.required(TemplateRef);

  constructor() {
    // The server takes long to prepare the data.
    loadAhead(async () => this.view().show().chart && import('@vesk-common/charts/highcharts.service'));
  }
}

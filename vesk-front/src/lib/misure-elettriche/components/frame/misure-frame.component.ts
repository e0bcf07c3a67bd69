import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ExportButtonComponent } from '@vesk-front/common/components/export-actions/export-button.component';
import { MisureElettricheFiltersComponent } from '../filters/misure-elettriche-filters.component';
import { MisureView } from './misure-view';

/** Shows the filters and spreadsheet buttons of a view. Chart and table are its content. */
@Component({
  selector: 'zel-misure-frame',
  imports: [ExportButtonComponent, LoadStateComponent, MisureElettricheFiltersComponent],
  template: `
    @if (view().sources.hasFailed()) {
      <zel-load-state line [of]="view().sources" />
    } @else {
      <zel-misure-elettriche-filters
        [sedi$]="view().sites"
        [filtersConfig$]="view().filtersConfig()"
        [sediLimit]="view().sediLimit()"
        (filtersApply)="view().onFiltersApply($event)"
      />
    }
    @if (view().site(); as site) {
      <h2>{{ site.indirizzoFull }}, {{ site.pod }}</h2>
    }
    <ng-content />
    @if (view().showsExport()) {
      <div class="export">
        @if (view().handleMassiveExportOnly()) {
          <p>{{ view().tooManySites }}</p>
        }
        @for (format of view().formats; track format) {
          <zel-export-button
            [label]="format"
            [disabled]="!view().filters()"
            [isExporting]="view().exports().has(format)"
            (export)="view().onExcelExport(format)"
          />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }

    .export {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 12px;
    }

    h2 {
      margin: 12px 24px 0;
      font: var(--mat-sys-title-medium);
    }

    p {
      flex-basis: 100%;
      margin-block: 12px;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MisureFrameComponent<T extends object> {
  readonly view = input.required<MisureView<T>>();
}

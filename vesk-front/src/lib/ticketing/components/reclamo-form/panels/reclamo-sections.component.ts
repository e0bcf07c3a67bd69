import { ChangeDetectionStrategy, Component, Injector, afterNextRender, inject, input } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { MatIcon } from '@angular/material/icon';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorGroup } from '@qor/forms/group.component';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { FormSection } from '../form-sections';
import { ReclamoFormModel } from '../reclamo-form.model';
import { ReclamoSubjectsComponent } from './reclamo-subjects.component';

/** The panels of a request, one open at a time while it is written. */
@Component({
  selector: 'zel-reclamo-sections',
  imports: [
    MatExpansionModule,
    MatIcon,
    QorControlRenderer,
    QorGroup,
    QorResponsiveContainer,
    ReclamoSubjectsComponent,
  ],
  templateUrl: './reclamo-sections.component.html',
  styleUrl: './reclamo-sections.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoSectionsComponent {
  readonly model = input.required<ReclamoFormModel>();

  private readonly injector = inject(Injector);

  protected isIncomplete({ kind }: FormSection): boolean {
    const { lacksReading, lacksUpload } = this.model().documents;
    return (kind === 'reading' && lacksReading()) || (kind === 'uploads' && lacksUpload());
  }

  /** Scrolls to a panel that has opened. A panel with the focus is on the screen already. */
  protected show(content: HTMLElement): void {
    const panel = content.closest('mat-expansion-panel');
    if (!panel?.contains(document.activeElement)) {
      // Without animations, the panel gets its height only with the next rendering.
      afterNextRender(() => panel?.scrollIntoView({ block: 'nearest' }), { injector: this.injector });
    }
  }
}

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

  /**
   * Scrolls to a panel that has opened, but not while the focus is in this panel or in the texts above the panels:
   * after "INVIA", a missing text has the focus and must stay on the screen. After "AVANTI" or "INDIETRO" the header of
   * the panel gets the focus, so that a screen reader says its title.
   */
  protected show(content: HTMLElement): void {
    const panel = content.closest('mat-expansion-panel');
    const go = () => {
      const focused = document.activeElement;
      if (panel?.contains(focused) || focused?.closest('zel-reclamo-texts')) {
        return;
      }
      panel?.scrollIntoView({ block: 'nearest' });
      // The page has the focus if the pressed button is gone or disabled.
      if (focused === document.body || focused?.closest('zel-reclamo-actions')) {
        panel?.querySelector<HTMLElement>('mat-expansion-panel-header')?.focus();
      }
    };
    // Without animations, the panel gets its height only with the next rendering.
    afterNextRender(go, { injector: this.injector });
  }
}

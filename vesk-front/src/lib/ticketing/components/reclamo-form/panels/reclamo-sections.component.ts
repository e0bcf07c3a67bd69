import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatExpansionModule } from '@angular/material/expansion';
import { QorGroup } from '@qor/forms/group.component';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { FormSection } from '../form-sections';
import { ReclamoFormModel } from '../reclamo-form.model';
import { ReclamoReadingComponent } from './reclamo-reading.component';
import { ReclamoSubjectsComponent } from './reclamo-subjects.component';
import { ReclamoUploadsComponent } from './reclamo-uploads.component';

/** The panels of a request, one open at a time while it is written. */
@Component({
  selector: 'zel-reclamo-sections',
  imports: [
    MatExpansionModule,
    QorGroup,
    QorResponsiveContainer,
    ReclamoReadingComponent,
    ReclamoSubjectsComponent,
    ReclamoUploadsComponent,
  ],
  templateUrl: './reclamo-sections.component.html',
  styleUrl: './reclamo-sections.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoSectionsComponent {
  readonly request = input.required<ReclamoFormModel>();

  protected lacks({ kind }: FormSection): boolean {
    const { lacksReading, lacksUpload } = this.request().documents;
    return (kind === 'reading' && lacksReading()) || (kind === 'uploads' && lacksUpload());
  }
}

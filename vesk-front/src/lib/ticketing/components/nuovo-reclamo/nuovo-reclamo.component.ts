/*
 * Fits the shared request button to requests of the ticketing service: load fetches the settings
 * of a type, and open shows the form for it in a dialog. The base class supplies the rest, and its
 * template and styles are used as well. The definition of the type travels beside the settings as
 * an observable, and its result comes back to open as motivoReclamo.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Observable, map, of } from 'rxjs';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { PART_OF_PAGE } from '@vesk-common/loading/offline-page';
import {
  MotiviReclamoConfigResource,
  MotivoReclamoDefinition,
} from '@vesk-common/ticketing/models/motivi-reclamo';
import { MotiviReclamoService } from '@vesk-common/ticketing/providers/motivi-reclamo.service';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { REQUEST_DIALOG, ReclamoFormConfig } from '@vesk-front/requests/models/reclamo-form.models';
import { OfferedType, RequestButton } from '@vesk-front/requests/request-button/request-button';

interface OfferedReclamo extends OfferedType {
  /**
   * Absent if the response has no data.
   */
  settings?: MotiviReclamoConfigResource;
}

/** The button for a new request on web pages. */
@Component({
  selector: 'zel-nuovo-reclamo, [zel-nuovo-reclamo]',
  imports: [FormRefusalComponent, LoadStateComponent, MatButton],
  providers: [PART_OF_PAGE],
  templateUrl: '../../../requests/request-button/request-button.html',
  styleUrl: '../../../requests/request-button/request-button.scss',
  host: { '[class.wide]': 'buttonWide()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NuovoReclamoComponent extends RequestButton<OfferedReclamo> {
  readonly buttonWide = input<boolean | null>(false);

  private readonly motivi = inject(MotiviReclamoService);
  private readonly dialog = inject(LazyDialog);

  protected load(idMotiviReclamoConfig: number): Observable<OfferedReclamo> {
    return this.motivi
      .getMotivoReclamoConfig(idMotiviReclamoConfig, this.idAnagrafica)
      .pipe(map(({ data }) => ({ settings: data, definition$: this.getDefinition(data) })));
  }

  protected open({ settings }: OfferedReclamo, motivoReclamo: MotivoReclamoDefinition | null) {
    // The form settings are spread first, so the two fields after them win over any of the same
    // name. The "!" counts on open being called only for a type that has settings.
    const data: ReclamoFormConfig = {
      ...this.formSettings(),
      motiviReclamoConfigResource: settings!,
      motivoReclamo,
    };
    // The import runs only when a dialog is opened, so the button itself doesn't need the code of
    // the form.
    return this.dialog.open(
      () => import('../reclamo-dialog/reclamo-dialog.component').then((m) => m.ReclamoDialogComponent),
      { ...REQUEST_DIALOG, data },
    );
  }

  private getDefinition(
    settings: MotiviReclamoConfigResource | undefined,
  ): Observable<MotivoReclamoDefinition | null> {
    const id = settings?.motiviReclamoConfig?.idMotivoReclamo;
    // Without an id, or with 0, nothing is requested and null is emitted at once. A response
    // without data ends as null too, so open has one case to handle for a missing definition.
    return id ? this.motivi.getMotivoReclamoDefinition(id).pipe(map(({ data }) => data ?? null)) : of(null);
  }
}

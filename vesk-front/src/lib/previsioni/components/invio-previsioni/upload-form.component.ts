import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { QorListItemLines } from '@qor/select/list-item-lines.component';
import { QorListItem } from '@qor/select/list-item';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { isRefusal } from '@vesk-common/http/http-utils';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { IsLoadingDirective } from '@vesk-common/loading/directives/is-loading.directive';
import { SaveFailureComponent } from '@vesk-front/profilo/components/save-failure/save-failure.component';
import { PrevisioniFormStatus } from '../../models/form-status';
import { SedeForm, checkWithSede } from './sede-form';

const REFUSED = 'Il caricamento della previsione non è andata a buon fine';
const UNKNOWN = 'Non sappiamo se la previsione è arrivata: controlla lo storico prima di caricarla di nuovo.';

/** A forecast from its form to its outcome. The button is the caller's. */
@Component({
  selector: 'zel-upload-form',
  imports: [
    BaseLoaderComponent,
    IsLoadingDirective,
    MatButton,
    QorFormComponentDirective,
    QorListItemLines,
    SaveFailureComponent,
    SuccessFeebackIconComponent,
  ],
  template: `
    @let isLoading = status() === states.Loading;
    @if (isLoading || status() === states.Edit) {
      <div>
        <zel-loader [isLoading]="isLoading" />
        <form
          novalidate
          loadingOpacity="0.3"
          [zelIsLoading]="isLoading"
          (submit)="$event.preventDefault(); submit()"
        >
          <div [qorFormComponent]="form()"></div>
          <ng-content />
        </form>
      </div>
    } @else {
      @if (sede(); as sede) {
        <qor-list-item-lines [item]="sede" [useDescription]="true" [useMeta]="true" />
      }
      @if (status() === states.Success) {
        <zel-success-feedback-icon
          header="La previsione è stata caricata!"
          message="La previsione è stata caricata con successo."
        />
        <button matButton type="button" (click)="reset()">Carica nuovamente</button>
      } @else {
        <zel-save-failure [message]="failure()" (retry)="reset()" />
      }
    }
  `,
  styles: `
    :host,
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }

    form {
      gap: 24px;
    }

    button {
      justify-self: center;
    }

    qor-list-item-lines {
      margin-block-end: 24px;
      text-align: center;
    }

    /* The form below stays open. */
    zel-loader {
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadFormComponent {
  readonly sedeForm = input.required<SedeForm>();
  readonly form = input.required<QorFormGroup>();
  /** Sends what the form holds. */
  readonly send = input.required<() => Observable<unknown>>();
  readonly status = model.required<PrevisioniFormStatus>();

  private readonly destroyRef = inject(DestroyRef);

  protected readonly states = PrevisioniFormStatus;
  /** Where the forecast went. Another site may be chosen while its outcome stands. */
  protected readonly sede = signal<QorListItem | undefined>(undefined);
  protected readonly failure = signal(REFUSED);

  protected submit(): void {
    const { Loading, Edit, Success, Error } = PrevisioniFormStatus;
    if (this.status() === Loading) {
      return;
    }
    this.status.set(Loading);
    const { items, value } = this.sedeForm().controls.idSede;
    this.sede.set(items().find((item) => item.value === value));
    checkWithSede(this.sedeForm(), this.form())
      .pipe(
        switchMap((valid) => (valid ? this.send()().pipe(map(() => Success)) : of(Edit))),
        catchError((failure) => {
          this.failure.set(isRefusal(failure) ? REFUSED : UNKNOWN);
          return of(Error);
        }),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((status) => this.status.set(status));
  }

  protected reset(): void {
    this.form().reset();
    this.status.set(PrevisioniFormStatus.Edit);
  }
}

import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { QorFormGroup } from '@qor/forms/form-group';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { IsLoadingDirective } from '@vesk-common/loading/directives/is-loading.directive';
import { SaveFailureComponent } from '@vesk-front/profilo/components/save-failure/save-failure.component';
import { PrevisioniFormStatus } from '../../models/form-status';
import { SedeForm, checkWithSede } from './sede-form';

/** A forecast from its form to its outcome. The button is the caller's. */
@Component({
  selector: 'zel-upload-form',
  imports: [
    BaseLoaderComponent,
    IsLoadingDirective,
    MatButton,
    QorFormComponentDirective,
    SaveFailureComponent,
    SuccessFeebackIconComponent,
  ],
  template: `
    @switch (status()) {
      @case (states.Success) {
        <zel-success-feedback-icon
          header="La previsione è stata caricata!"
          message="La previsione è stata caricata con successo."
        />
        <button matButton type="button" (click)="reset()">Carica nuovamente</button>
      }
      @case (states.Error) {
        <zel-save-failure
          message="Il caricamento della previsione non è andata a buon fine"
          (retry)="reset()"
        />
      }
      @default {
        <div>
          <zel-loader [isLoading]="status() === states.Loading" />
          <form
            novalidate
            loadingOpacity="0.3"
            [zelIsLoading]="status() === states.Loading"
            (submit)="$event.preventDefault(); submit()"
          >
            <div [qorFormComponent]="form()"></div>
            <ng-content />
          </form>
        </div>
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

  protected submit(): void {
    const { Loading, Edit, Success, Error } = PrevisioniFormStatus;
    if (this.status() === Loading) {
      return;
    }
    this.status.set(Loading);
    checkWithSede(this.sedeForm(), this.form())
      .pipe(
        switchMap((valid) => (valid ? this.send()().pipe(map(() => Success)) : of(Edit))),
        catchError(() => of(Error)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((status) => this.status.set(status));
  }

  protected reset(): void {
    this.form().reset();
    this.status.set(PrevisioniFormStatus.Edit);
  }
}

/*
 * Shows a form for a forecast with its loader, and replaces it with the outcome once sending has
 * ended. Submitting runs the `save` action through the form context: it checks the site form and
 * then this form, and only if both are valid does it call `send`. The state in `sending` decides
 * which half of the template is drawn. A success resets the form, while a failure keeps its values
 * for another attempt.
 */
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Observable, filter, switchMap } from 'rxjs';
import { QorFormComponentDirective } from '@qor/forms/form-component.directive';
import { FormActions, QorFormContext } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { QorListItemLines } from '@qor/select/list-item-lines.component';
import { QorListItem } from '@qor/select/list-item';
import { SuccessFeebackIconComponent } from '@vesk-common/feedback/components/success-feedback-icon/success-feedback-icon.component';
import { BaseLoaderComponent } from '@vesk-common/loading/components/base-loader/base-loader.component';
import { IsLoadingDirective } from '@vesk-common/loading/directives/is-loading.directive';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { Sending } from '@vesk-common/sending/sending';
import { SedeForm, checkWithSede } from './sede-form';

/** A form for a forecast, then the outcome of sending it. The submit button is its content. */
@Component({
  selector: 'zel-upload-form',
  imports: [
    BaseLoaderComponent,
    IsLoadingDirective,
    MatButton,
    QorFormComponentDirective,
    QorFormContext,
    QorListItemLines,
    SendStateComponent,
    SuccessFeebackIconComponent,
  ],
  template: `
    @if (sending.state() === 'done' || sending.hasFailed()) {
      @if (sede(); as sede) {
        <qor-list-item-lines [item]="sede" [useDescription]="true" [useMeta]="true" />
      }
      @if (sending.hasFailed()) {
        <zel-send-state
          refusal="Il caricamento della previsione non è andata a buon fine"
          unknown="la previsione è arrivata: controlla lo storico prima di caricarla di nuovo."
          [of]="sending"
        />
      } @else {
        <zel-success-feedback-icon
          header="La previsione è stata caricata!"
          message="La previsione è stata caricata con successo."
        />
        <button matButton type="button" (click)="sending.reopen()">Carica nuovamente</button>
      }
    } @else {
      @let isLoading = form().locked();
      <div>
        <zel-loader [isLoading]="isLoading" />
        <form
          novalidate
          loadingOpacity="0.3"
          qorFormContext
          #context="qorFormContext"
          [zelIsLoading]="isLoading"
          (submit)="context.run('save')"
        >
          <div [qorFormComponent]="form()" [qorFormComponentActions]="actions"></div>
          <ng-content />
        </form>
      </div>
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

    /* The button under the loader can still be pressed. */
    zel-loader {
      pointer-events: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadFormComponent {
  /**
   * Belongs to the parent. Here it is checked before sending, and asked for the item of the chosen
   * site.
   */
  readonly sedeForm = input.required<SedeForm>();
  readonly form = input.required<QorFormGroup>();
  /** Sends the values of the form. */
  readonly send = input.required<() => Observable<unknown>>();

  /**
   * Once it is done or has failed, the outcome is drawn. In any other state the form is there,
   * covered by the loader while it is locked.
   */
  protected readonly sending = new Sending();
  /** The site of the last forecast. The customer may choose another one while its outcome is shown. */
  protected readonly sede = signal<QorListItem | undefined>(undefined);

  /**
   * The key has to match the name that the template passes to `context.run`.
   */
  protected readonly actions: FormActions = {
    // A failed check gives false, which the filter drops, so the action ends without sending.
    // `start` is called inside `switchMap`, so the site and the values are read after the checks
    // and not before.
    save: (form) =>
      checkWithSede(this.sedeForm(), form).pipe(
        filter(Boolean),
        switchMap(() => this.start(form)),
      ),
  };

  /** Forgets the outcome of the last forecast, because this is another one. */
  private start(form: QorFormGroup): Observable<unknown> {
    const { items, value } = this.sedeForm().controls.idSede;
    // Keeps the item itself and not the control, so a later choice doesn't alter the outcome. If
    // no option matches, this is undefined and the template leaves the site out.
    this.sede.set(items().find((item) => item.value === value));
    this.sending.forget();
    // The first pair of brackets reads the input, the second calls the function it holds. The
    // reset hangs on `done`, so the pasted text or file is still there after a failure.
    return this.sending.run(this.send()(), { done: () => form.reset() });
  }
}

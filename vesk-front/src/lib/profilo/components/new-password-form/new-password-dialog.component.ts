import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { QorFormContext } from '@qor/forms/form-context';
import { QorFormFields } from '@qor/forms/form-fields.directive';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { SendStateComponent } from '@vesk-common/sending/send-state.component';
import { NewPasswordForm } from './new-password-form';

/** Layout of the dialogs that replace a password. Each dialog puts its fields and extra buttons into it. */
@Component({
  selector: 'zel-new-password-dialog',
  imports: [
    MatButton,
    MatDialogModule,
    MatIcon,
    MatIconButton,
    NoticeComponent,
    QorFormContext,
    QorFormFields,
    SendStateComponent,
  ],
  template: `
    @let sending = form().sending;
    @switch (sending.state()) {
      @case ('done') {
        <zel-notice succeeded header="Nuova password impostata" message=" ">
          <button matButton mat-dialog-close type="button">CHIUDI</button>
        </zel-notice>
      }
      @case ('refused') {
        <mat-dialog-content>
          <zel-send-state refusal="Il cambio password non è andato a buon fine" [of]="sending" />
        </mat-dialog-content>
      }
      @default {
        <form novalidate qorFormContext #context="qorFormContext" (submit)="context.run('save')">
          <h2 mat-dialog-title>{{ header() }}</h2>
          <button
            class="vesk-dialog-close"
            matIconButton
            mat-dialog-close
            type="button"
            aria-label="Chiudi"
            [disabled]="!!context.running()"
          >
            <mat-icon fontSet="material-icons-round">close</mat-icon>
          </button>
          <mat-dialog-content [qorFormFields]="form().form" [qorFormFieldsActions]="form().actions">
            <ng-content />
            <zel-send-state line [unknown]="unknown()" [of]="sending" />
          </mat-dialog-content>
          <mat-dialog-actions align="end">
            @if (context.running()) {
              <button matButton="filled" type="button" disabled>{{ busyText() }}</button>
            } @else {
              <ng-content select="[matButton]" />
              <button matButton="filled" type="submit">{{ submitText() }}</button>
            }
          </mat-dialog-actions>
        </form>
      }
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    // A width of its own, because the dialog would otherwise get narrower when short rules arrive.
    form {
      width: 560px;
      max-width: 100%;
    }

    mat-dialog-content {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 24px;
    }

    zel-notice,
    mat-dialog-content:only-child {
      margin-block: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPasswordDialogComponent {
  readonly form = input.required<NewPasswordForm>();
  readonly header = input.required<string>();
  readonly submitText = input.required<string>();
  readonly busyText = input.required<string>();
  readonly unknown = input('la nuova password è già attiva');
}

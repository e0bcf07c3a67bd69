import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialogModule } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { NoticeComponent } from '@vesk-common/feedback/components/notice/notice.component';
import { FormRefusalComponent } from '@vesk-common/form-refusal/form-refusal.component';
import { BaseComponentEnum } from '@vesk-common/utils/state-component';
import { NewPasswordForm } from './new-password-form';

/** The frame of the dialogs that replace a password. Fields stand in it, and the buttons beside the one that sends. */
@Component({
  selector: 'zel-new-password-dialog',
  imports: [FormRefusalComponent, MatButton, MatDialogModule, MatIcon, MatIconButton, NoticeComponent],
  template: `
    @switch (form().stato()) {
      @case (stati.insert) {
        <form novalidate (submit)="$event.preventDefault(); submitted.emit()">
          <h2 mat-dialog-title>{{ header() }}</h2>
          <button
            class="vesk-dialog-close"
            matIconButton
            mat-dialog-close
            type="button"
            aria-label="Chiudi"
            [disabled]="form().isLoading()"
          >
            <mat-icon fontSet="material-icons-round">close</mat-icon>
          </button>
          <mat-dialog-content>
            <ng-content />
            @if (form().connectionFailed()) {
              <zel-form-refusal>Si è verificato un errore inatteso</zel-form-refusal>
            }
          </mat-dialog-content>
          <mat-dialog-actions align="end">
            @if (form().isLoading()) {
              <button matButton="filled" type="button" disabled>{{ busyText() }}</button>
            } @else {
              <ng-content select="[matButton]" />
              <button matButton="filled" type="submit">{{ submitText() }}</button>
            }
          </mat-dialog-actions>
        </form>
      }
      @case (stati.success) {
        <zel-notice succeeded header="Nuova password impostata" message=" ">
          <button matButton mat-dialog-close type="button">CHIUDI</button>
        </zel-notice>
      }
      @case (stati.error) {
        <zel-notice
          header="Si è verificato un errore inatteso"
          [message]="form().failureText('Il cambio password non è andato a buon fine')"
        >
          <button matButton type="button" (click)="form().onRetryClick()">Riprova</button>
          @if (form().maybeChanged()) {
            <button matButton mat-dialog-close type="button">Chiudi</button>
          }
        </zel-notice>
      }
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    mat-dialog-content {
      display: grid;
      gap: 24px;
    }

    zel-notice {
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
  readonly submitted = output<void>();

  protected readonly stati = BaseComponentEnum;
}

import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialogRef } from '@angular/material/dialog';
import { OutcomeMarkComponent } from '../feedback/components/outcome-mark/outcome-mark.component';
import { FormRefusalComponent } from '../form-refusal/form-refusal.component';
import { Sending } from './sending';

/**
 * Shows why something may not have been sent. It replaces the form and has a button back to it. With `line` it stands
 * above the button that sends. Its content can link to a page where the customer can check the result.
 */
@Component({
  selector: 'zel-send-state',
  imports: [FormRefusalComponent, MatButton, OutcomeMarkComponent],
  template: `
    @if (of().hasFailed()) {
      @let isUnanswered = of().state() === 'unanswered';
      @let text = isUnanswered ? 'Non sappiamo se ' + unknown() : refusal();
      @if (line()) {
        @if (isUnanswered) {
          <zel-form-refusal class="unanswered" icon="sync_problem">
            Si è verificato un errore inatteso. {{ text }}
          </zel-form-refusal>
        } @else {
          <zel-form-refusal>{{ text }}</zel-form-refusal>
        }
      } @else {
        @let mark = isUnanswered ? 'info' : 'error';
        <zel-outcome-mark [of]="{ header: 'Si è verificato un errore inatteso', message: text, mark }" />
        <ng-content />
        <div class="ways">
          <button matButton type="button" (click)="retry()">Riprova</button>
          @if (isUnanswered && dialog) {
            <button matButton type="button" (click)="dialog.close()">Chiudi</button>
          }
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }

    :host([hidden]) {
      display: none;
    }

    .ways {
      display: flex;
      gap: 8px;
    }

    zel-form-refusal {
      justify-self: stretch;
    }

    // An unknown result must not look like a refusal.
    .unanswered {
      background: var(--mat-sys-surface-variant);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  host: { '[hidden]': '!of().hasFailed()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SendStateComponent {
  /** The customer can close the dialog while the result is unknown, to check it elsewhere. */
  protected readonly dialog = inject(MatDialogRef, { optional: true });

  readonly of = input.required<Sending>();
  readonly line = input(false, { transform: booleanAttribute });
  /** The text after a refusal by the server. */
  readonly refusal = input('Il salvataggio non è andato a buon fine');
  /** The text after "Non sappiamo se" when no answer came. */
  readonly unknown = input('il salvataggio è andato a buon fine');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly app = inject(ApplicationRef);

  /** Opens the form again and focuses its submit button, because that may be far down. */
  protected retry(): void {
    const parents: Element[] = [];
    for (let parent = this.host.parentElement; parent; parent = parent.parentElement) {
      parents.push(parent);
    }
    this.of().reopen();
    const focus = () =>
      parents
        .find(({ isConnected }) => isConnected)
        ?.querySelector<HTMLElement>('[type=submit]')
        ?.focus();
    afterNextRender(focus, { injector: this.app.injector });
  }
}

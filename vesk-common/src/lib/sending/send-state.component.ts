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
 * Tells why something may not have been sent: in the place of what was to be sent, with the way back to it, or with
 * `line` right above the button. What stands in it leads to where the customer can look.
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

    // What nobody knows is no refusal.
    .unanswered {
      background: var(--mat-sys-surface-variant);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  host: { '[hidden]': '!of().hasFailed()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SendStateComponent {
  /** Who wants to look first leaves it here. */
  protected readonly dialog = inject(MatDialogRef, { optional: true });

  readonly of = input.required<Sending>();
  readonly line = input(false, { transform: booleanAttribute });
  /** Said only when the server has refused it. */
  readonly refusal = input('Il salvataggio non è andato a buon fine');
  /** What nobody knows without an answer, as it follows "Non sappiamo se". */
  readonly unknown = input('il salvataggio è andato a buon fine');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly app = inject(ApplicationRef);

  /** Back to the button that sends: it stands at the end of the form, however long that is. */
  protected retry(): void {
    const around: Element[] = [];
    for (let place = this.host.parentElement; place; place = place.parentElement) {
      around.push(place);
    }
    this.of().reopen();
    const focus = () =>
      around
        .find(({ isConnected }) => isConnected)
        ?.querySelector<HTMLElement>('[type=submit]')
        ?.focus();
    afterNextRender(focus, { injector: this.app.injector });
  }
}

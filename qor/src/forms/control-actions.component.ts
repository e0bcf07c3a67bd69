import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MatMenuModule } from '@angular/material/menu';
import { MatTooltip } from '@angular/material/tooltip';
import { QorControlActionMode, QorFormControl } from './form-control';

/** The actions of a control: a single one is a button, several are a menu. */
@Component({
  selector: 'qor-control-actions',
  imports: [MatIcon, MatIconButton, MatMenuModule, MatTooltip],
  template: `
    @if (actions().length === 1) {
      @let only = actions()[0];
      <button
        matIconButton
        type="button"
        [attr.aria-label]="only.label"
        [matTooltip]="only.label"
        (click)="only.action(fieldControl())"
      >
        <mat-icon fontSet="material-icons-round">{{ only.icon }}</mat-icon>
      </button>
    } @else if (actions().length) {
      <button matIconButton type="button" aria-label="Azioni" [matMenuTriggerFor]="menu">
        <mat-icon fontSet="material-icons-round">more_vert</mat-icon>
      </button>
    }
    <mat-menu #menu>
      @for (action of actions(); track action) {
        <button mat-menu-item type="button" (click)="action.action(fieldControl())">
          <mat-icon fontSet="material-icons-round">{{ action.icon }}</mat-icon>
          {{ action.label }}
        </button>
      }
    </mat-menu>
  `,
  // Takes no room beside a field without actions.
  host: { class: 'qor-control-actions', '[hidden]': '!actions().length' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorControlActionsComponent {
  readonly fieldControl = input.required<QorFormControl>();
  readonly readonly = input(false);

  protected readonly actions = computed(() => {
    const mode = this.readonly() ? QorControlActionMode.Readonly : QorControlActionMode.Edit;
    const control = this.fieldControl();
    return (control.options.actions ?? []).filter(
      (action) => action.mode & mode && (action.isOffered?.(control) ?? true),
    );
  });
}

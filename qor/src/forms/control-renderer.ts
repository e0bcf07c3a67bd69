import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Directive,
  InjectionToken,
  Injector,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { ReactiveComponent } from '../core/reactive-component';
import { QorControlActionsComponent } from './control-actions.component';
import { QorFormControl } from './form-control';
import { QorFormGroup } from './form-group';
import { QorHintButton } from './hint-button.component';

/** The control that a component draws. */
export const QOR_FORM_CONTROL = new InjectionToken<QorFormControl>('QOR_FORM_CONTROL');

/** Base of the components that draw one control of the class `K` with the settings `C`. */
@Directive()
export abstract class QorFormControlRendererBase<
  C = unknown,
  K extends QorFormControl = QorFormControl<unknown>,
> extends ReactiveComponent {
  readonly _control = inject(QOR_FORM_CONTROL) as K;
  readonly _config = this._control.renderer.configuration as C;

  protected readonly isReadonly = computed(() => this._control.readonly() || this._control.state().disabled);

  constructor() {
    super();
    // A `QorFormGroup` stops its controls itself. In other groups their rules run while they are drawn.
    if (this._control.parent instanceof QorFormGroup) {
      this._control.start();
    } else {
      this._control.open();
      inject(DestroyRef).onDestroy(() => this._control.close());
    }
  }
}

/** Draws a control with its component for editing or with the one for reading. */
@Component({
  selector: 'qor-control',
  imports: [NgComponentOutlet, QorControlActionsComponent, QorHintButton],
  template: `
    <ng-container *ngComponentOutlet="component(); injector: injector()" />
    @if (fieldControl().options.actions) {
      <qor-control-actions [fieldControl]="fieldControl()" [readonly]="fieldControl().readonly()" />
    }
    @if (hintAction(); as hint) {
      <qor-hint-button [fieldControl]="fieldControl()" [hint]="hint" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      grid-auto-columns: auto;
      grid-auto-flow: column;
      gap: 4px;
      overflow-wrap: break-word;
    }

    qor-hint-button {
      grid-area: 2 / 1;
    }

    :host:has(mat-form-field) qor-hint-button {
      padding-inline-start: 16px;
    }

    // In the middle of the field, which is 16 px taller than the button.
    :host:has(mat-form-field) qor-control-actions {
      margin-block-start: 8px;
    }
  `,
  host: { '[class.qor-invalid]': 'isWrong()', '(focusin)': 'fieldControl().edited.set(this)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorControlRenderer {
  readonly fieldControl = input.required<QorFormControl>();

  private readonly parent = inject(Injector);

  protected readonly isWrong = computed(() => {
    const { dropped, invalid, touched } = this.fieldControl().state();
    return Boolean(dropped()) || (invalid && touched);
  });
  /**
   * A form may show a control in two places, but a typed value appears only where it is typed. This signal changes when
   * the customer types in the other place, so that this one is drawn again.
   */
  private readonly typedElsewhere = linkedSignal<{ value: unknown; isElsewhere: boolean }, unknown>({
    source: () => {
      const control = this.fieldControl();
      const edited = control.edited();
      return { value: control.state().value, isElsewhere: edited !== null && edited !== this };
    },
    computation: ({ value, isElsewhere }, before) => (isElsewhere ? value : before?.value),
  });
  /** Each new injector draws the component anew. */
  protected readonly injector = computed(() => {
    this.typedElsewhere();
    return Injector.create({
      parent: this.parent,
      providers: [{ provide: QOR_FORM_CONTROL, useValue: this.fieldControl() }],
    });
  });
  protected readonly hintAction = computed(() => {
    const { hint, readonly } = this.fieldControl();
    const action = hint();
    return typeof action === 'object' && !readonly() ? action : null;
  });
  protected readonly component = computed(() => {
    const { readonly, renderer } = this.fieldControl();
    return readonly() ? renderer.controlReadonlyComponent : renderer.controlComponent;
  });
}

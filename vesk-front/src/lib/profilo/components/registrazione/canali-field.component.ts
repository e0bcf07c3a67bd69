import { ChangeDetectionStrategy, Component, Signal, computed } from '@angular/core';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { LookupBase } from '@vesk-common/lookup';
import { namesOfCanali } from '../../models/canali-contatto';

interface CanaliConfig {
  canali: Signal<readonly LookupBase[]>;
  edit(): void;
}

/** How the customer wants to be told of offers. */
@Component({
  selector: 'zel-canali-field',
  template: `
    <p>
      Preferisco ricevere comunicazioni via {{ getCanaliContattoSelezionati() }}
      <button type="button" (click)="_config.edit()">Modifica</button>
    </p>
  `,
  styles: `
    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
    }

    button {
      min-height: 48px;
      margin-block: -14px;
      padding: 0 8px;
      border: 0;
      background: none;
      color: var(--mat-sys-primary);
      font: inherit;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CanaliFieldComponent extends QorFormControlRendererBase<CanaliConfig, string | null> {
  protected readonly getCanaliContattoSelezionati = computed(() => {
    this._control.checked();
    return new Intl.ListFormat('it').format(namesOfCanali(this._control.value, this._config.canali()));
  });
}

export function qorRenderCanali(configuration: CanaliConfig | null): ControlRenderConfig {
  return {
    configuration,
    controlComponent: CanaliFieldComponent,
    controlReadonlyComponent: CanaliFieldComponent,
  };
}

import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import { LookupBase } from '@vesk-common/lookup';
import { namesOfCanali } from '../../models/canali-contatto';

export interface CanaliConfig {
  /** Empty until the channels have loaded. */
  canali$: BehaviorSubject<readonly LookupBase[]>;
  edit(): void;
}

/** Shows the channels that the customer has chosen for offers. */
@Component({
  selector: 'zel-canali-field',
  template: `
    <p>
      Preferisco ricevere comunicazioni via {{ getCanaliContattoSelezionati() }}
      <button class="vesk-inline-button" type="button" (click)="_config.edit()">Modifica</button>
    </p>
  `,
  styles: `
    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CanaliFieldComponent extends QorFormControlRendererBase<CanaliConfig, QorFormControl<string | null>> {
  protected readonly getCanaliContattoSelezionati = computed(() => {
    const { value } = this._control.state();
    return new Intl.ListFormat('it').format(namesOfCanali(value, this._config.canali$.value));
  });
}

export function qorRenderCanali(configuration: CanaliConfig): ControlRenderConfig {
  return {
    configuration,
    controlComponent: CanaliFieldComponent,
    controlReadonlyComponent: CanaliFieldComponent,
  };
}

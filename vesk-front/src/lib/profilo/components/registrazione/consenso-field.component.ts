import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioModule } from '@angular/material/radio';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { QorFieldBase } from '@qor/forms/fields/field-base';

interface ConsensoConfig {
  /** The question, with links to its documents. */
  html: string;
  /** True shows a checkbox, false shows yes and no. */
  isCheckbox: boolean;
}

@Component({
  selector: 'zel-consenso-field',
  imports: [MatCheckbox, MatRadioModule, ReactiveFormsModule],
  template: `
    @if (_config.isCheckbox) {
      <mat-checkbox [aria-describedby]="id" [formControl]="_control">
        <span [innerHTML]="_config.html"></span>
      </mat-checkbox>
    } @else {
      <p [id]="id + '-label'" [innerHTML]="_config.html"></p>
      <mat-radio-group
        [attr.aria-describedby]="id"
        [attr.aria-labelledby]="id + '-label'"
        [formControl]="_control"
      >
        <mat-radio-button [value]="true">Sì</mat-radio-button>
        <mat-radio-button [value]="false">No</mat-radio-button>
      </mat-radio-group>
    }
    <p class="error" [id]="id">{{ showsError() ? error() : '' }}</p>
  `,
  styleUrl: './consenso-field.component.scss',
  host: { '(click)': 'openInNewTab($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ConsensoFieldComponent extends QorFieldBase<ConsensoConfig> {
  /** Opens links in a new tab, because the form would be empty after leaving the page. */
  protected openInNewTab({ target }: Event): void {
    const link = (target as Element).closest('a');
    if (link) {
      Object.assign(link, { target: '_blank', rel: 'noopener' });
    }
  }
}

export function qorRenderConsenso({ html }: { html: string }, isCheckbox: boolean): ControlRenderConfig {
  return {
    configuration: { html, isCheckbox },
    controlComponent: ConsensoFieldComponent,
    controlReadonlyComponent: ConsensoFieldComponent,
  };
}

import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioModule } from '@angular/material/radio';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { QorFieldBase } from '@qor/forms/fields/field-base';

interface ConsensoConfig {
  /** With links to the documents behind the question. */
  html: string;
  /** To be ticked, or to be answered with yes or no. */
  isCheckbox: boolean;
}

/** Asks for a consent. */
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
  host: { '(click)': 'openApart($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ConsensoFieldComponent extends QorFieldBase<ConsensoConfig> {
  /** Whoever reads a document finds the form as it was, also where the retailer's own text links to it. */
  protected openApart({ target }: Event): void {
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

/*
 * Draws a consent question as one checkbox or as a pair of yes and no buttons, with its error
 * below. qorRenderConsenso puts the question and the choice of widget into a configuration, which
 * the component reads while it renders. Both widgets bind to the same control, so the choice
 * changes only how the answer is entered.
 */
import { AfterViewInit, ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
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

/**
 * The error paragraph stays in the page even when it is empty, so that the reference to its id
 * resolves before there is an error.
 */
@Component({
  selector: 'zel-consenso-field',
  imports: [MatCheckbox, MatRadioModule, ReactiveFormsModule],
  template: `
    @if (_config.isCheckbox) {
      <mat-checkbox [aria-describedby]="id" [formControl]="_control">
        <span class="vesk-retailer-text" [innerHTML]="_config.html"></span>
      </mat-checkbox>
    } @else {
      <p class="vesk-retailer-text" [id]="id + '-label'" [innerHTML]="_config.html"></p>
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
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ConsensoFieldComponent extends QorFieldBase<ConsensoConfig> implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Makes links open in a new tab, because the form would be empty after leaving the page. */
  ngAfterViewInit(): void {
    // The links are part of the question's HTML, so they exist only after the view is rendered.
    for (const link of this.element.querySelectorAll('a')) {
      Object.assign(link, { target: '_blank', rel: 'noopener' });
    }
  }
}

export function qorRenderConsenso({ html }: { html: string }, isCheckbox: boolean): ControlRenderConfig {
  // One component serves both states, so a read-only question looks like the editable one.
  return {
    configuration: { html, isCheckbox },
    controlComponent: ConsensoFieldComponent,
    controlReadonlyComponent: ConsensoFieldComponent,
  };
}

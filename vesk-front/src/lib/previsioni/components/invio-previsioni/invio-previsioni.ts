import { Directive, input } from '@angular/core';

/** What a page chooses of the widgets that send forecasts. */
@Directive()
export abstract class InvioPrevisioni {
  readonly pasteUploadEnabled = input<boolean | null>(false);
  readonly fileUploadEnabled = input<boolean | null>(false);
  readonly columnTemplateEnabled = input<boolean | null>(false);
  readonly tableTemplateEnabled = input<boolean | null>(false);
  /** Stands alone where the customer has no site to choose. */
  readonly noSediMessage = input<string | null>();
}

import { Directive, input } from '@angular/core';

/** The settings of a page for sending forecasts. */
@Directive()
export abstract class InvioPrevisioni {
  readonly pasteUploadEnabled = input<boolean | null>(false);
  readonly fileUploadEnabled = input<boolean | null>(false);
  readonly columnTemplateEnabled = input<boolean | null>(false);
  readonly tableTemplateEnabled = input<boolean | null>(false);
  /** The message if the customer has no site to choose. */
  readonly noSediMessage = input<string | null>();
}

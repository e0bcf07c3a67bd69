import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, map, merge, startWith, tap, throwError } from 'rxjs';
import { SelectConfig } from '@qor/forms/fields/field.component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import {
  ControlOptions,
  QorControlAction,
  QorControlActionMode,
  QorFormControl,
} from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { isRefusal } from '@vesk-common/http/http-utils';
import { LookupService } from '@vesk-common/lookup';
import { checkSites } from '@vesk-common/ticketing/utils/sites-rule';
import { loadChoicesOnce } from '@vesk-common/http/retry-until-loaded';
import type { Fattura } from '@vesk-front/fatturazione/models/fattura';
import type { SedeRow } from '@vesk-front/sede/models/sede';
import { checkInvoices } from '../utils/invoices-rule';
import { OfferedFor, OfferedSubjects } from './offered-subjects.service';
import { TicketFattureErrorMessageService } from './ticket-fatture-error-message.service';
import { TicketSediErrorMessageService } from './ticket-sedi-error-message.service';

/** The texts and options of the control, which differ between the app and web pages. */
interface SubjectsLayout<Row> extends ControlOptions, SelectConfig {
  label: string;
  /** The key of the error texts for too few or too many. */
  errorKey: string;
  toItem(row: Row): Omit<QorListItem, 'value'>;
}

/** The row of a site or an invoice, with its texts. */
export type SubjectItem = QorListItem<number> & Partial<SedeRow & Fattura>;

/** Checks the chosen ids against the offered rows. */
type Check<Row> = (chosen: readonly number[], offered: readonly Row[]) => object | null;

/** Controls for the sites or invoices of a request. The value is always a list, also if only one can be chosen. */
@Injectable({ providedIn: 'root' })
export class SubjectControls {
  private readonly form = inject(QorFormBuilder);
  private readonly offers = inject(OfferedSubjects);
  private readonly siteMessages = inject(TicketSediErrorMessageService);
  private readonly invoiceMessages = inject(TicketFattureErrorMessageService);
  /** Names of the site types, for error texts. */
  private readonly siteTypes$ = loadChoicesOnce(
    inject(LookupService)
      .getTipiSede()
      .pipe(
        startWith([]),
        tap((types) => this.siteMessages.setErrorMessages(types)),
        catchError((failure) => (isRefusal(failure) ? EMPTY : throwError(() => failure))),
      ),
  );

  sites(request: OfferedFor, layout: SubjectsLayout<SedeRow>): QorFormControl<readonly number[] | null> {
    const check: Check<SedeRow> = (chosen, sites) => checkSites(request.config, chosen, sites);
    const texts = { emptyText: 'Non ci sono forniture per questa richiesta', ...layout };
    return this.select('idsede', this.offers.getSites(request), texts, check, this.siteTypes$);
  }

  invoices(request: OfferedFor, layout: SubjectsLayout<Fattura>): QorFormControl<readonly number[] | null> {
    this.invoiceMessages.setErrorMessages();
    const texts = { emptyText: 'Non ci sono bollette per questa richiesta', ...layout };
    return this.select('idfattura', this.offers.getInvoices(request), texts, (chosen) =>
      checkInvoices(request.config, chosen.length, request.isOfApp),
    );
  }

  /** The items of the control are `SubjectItem`s. */
  private select<Name extends string, Row extends Record<Name, number>>(
    idName: Name,
    rows$: Observable<Row[]>,
    { label, errorKey, toItem, ...options }: SubjectsLayout<Row>,
    check: Check<Row>,
    names$: Observable<unknown> = EMPTY,
  ) {
    const items$ = loadChoicesOnce(
      rows$.pipe(map((rows) => rows.map((row) => Object.assign(row, toItem(row), { value: row[idName] })))),
    );
    // Chosen ids are checked once the list has loaded. Until then the control itself refuses them.
    const errorOf = (control: QorFormControl, chosen: readonly number[] = control.value ?? []) =>
      chosen.length && control.isListPending() ? null : check(chosen, control.items() as unknown as Row[]);
    return this.form.selectMultiple<number>(null, label, items$, {
      required: Boolean(check([], [])),
      validators: (control) => {
        const error = errorOf(control as QorFormControl);
        return error && { [errorKey]: error };
      },
      revalidateOn: merge(items$, names$),
      actions:
        options.triggerMode === 'full'
          ? allOrNone((control) => !errorOf(control, allOf(control)))
          : undefined,
      ...options,
    });
  }
}

/** Buttons to choose all and none. The first one shows only if all may be chosen. */
function allOrNone(isOffered: QorControlAction['isOffered']): readonly QorControlAction[] {
  return [
    {
      mode: QorControlActionMode.Edit,
      icon: 'done_all',
      label: 'Seleziona tutte',
      isOffered,
      action: (control) => choose(control, allOf(control)),
    },
    {
      mode: QorControlActionMode.Edit,
      icon: 'remove_done',
      label: 'Deseleziona tutte',
      action: (control) => choose(control, []),
    },
  ];
}

const allOf = (control: QorFormControl) => control.items().map(({ value }) => value as number);

function choose(control: QorFormControl, values: readonly unknown[]): void {
  control.setValue(values);
  control.markAsDirty();
}

/*
 * Builds the four forms for choosing a site, downloading a template, and sending a forecast as
 * text or as a file. The functions keep no state: options, checks and hints come in as arguments,
 * so the caller decides when they change. The text form also listens to the site form, which
 * therefore has to be built first.
 */
import { Type } from '@angular/core';
import { AbstractControl, AsyncValidatorFn } from '@angular/forms';
import { Observable } from 'rxjs';
import { QorDateRange } from '@qor/dates/date-range-picker.component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlRenderConfig, OptionSource } from '@qor/forms/form-control';
import { qorRenderResponsiveGroup } from '@qor/forms/group-layout';
import { changedFileText, isChanged } from '@vesk-common/uploader/changed-file';
import { UploadQueue } from '@vesk-common/uploader/upload-queue';
import { FORECAST_TABLE_MESSAGES } from '../../models/forecast-table';
import { pastPeriods } from '../../models/past-periods';
import { ForecastTemplate } from '../../models/previsioni';
import { FileField } from './fields/file-field.component';
import { PeriodField } from './fields/period-field.component';
import { TableField } from './fields/table-field.component';
import { SedeForm } from './sede-form';

export function sedeForm(forms: QorFormBuilder, sedi: OptionSource): SedeForm {
  return forms.group(
    {
      idSede: forms.select(null as number | null, 'Sede di riferimento', sedi, {
        useDescription: true,
        useMeta: true,
        ...required('È necessario selezionare una sede'),
      }),
    },
    qorRenderResponsiveGroup({ rows: [[['idSede', [12, 6]]]] }),
  );
}

/**
 * 'table' is only a starting value: the frame changes it to 'column' if that template is offered
 * and the customer hasn't chosen yet.
 */
export function downloadTemplateForm(forms: QorFormBuilder, templates: OptionSource) {
  return forms.group({
    period: forms.control(
      null as QorDateRange | null,
      'Seleziona il periodo',
      rendererFor(PeriodField, pastPeriods()),
      required('È necessario selezionare un periodo'),
    ),
    templateType: forms.radio(
      'table' as ForecastTemplate,
      'Seleziona un tipo di template',
      templates,
      required('È necessario selezionare un tipo di template'),
    ),
  });
}

/**
 * The check depends on the chosen site, so a change of site runs it again. Otherwise a table that
 * was checked for site 8 would still count as valid for site 7.
 */
export function uploadTextForm(
  forms: QorFormBuilder,
  { valueChanges }: SedeForm,
  check: AsyncValidatorFn,
  hint: Observable<string>,
) {
  return forms.group({
    forecastText: forms.control('', 'Incolla qui...', rendererFor(TableField, null), {
      required: true,
      asyncValidators: check,
      revalidateOn: valueChanges,
      errorMessages: FORECAST_TABLE_MESSAGES,
    }),
    email: emailControl(forms, hint),
  });
}

export function uploadFileForm(forms: QorFormBuilder, uploader: UploadQueue, hint: Observable<string>) {
  return forms.group({
    forecastFile: forms.control(null as File | null, 'File', rendererFor(FileField, uploader), {
      required: true,
      // Angular runs asynchronous validators only after the synchronous ones pass, which is why
      // the value is typed without null.
      asyncValidators: async ({ value }: AbstractControl<File>) =>
        (await isChanged(value)) ? { custom: { text: changedFileText(value) } } : null,
      errorMessages: { required: () => 'È necessario selezionare un file' },
    }),
    email: emailControl(forms, hint),
  });
}

/**
 * There is no `required` here, so the field may stay blank, and the senders have to cope with
 * that.
 */
const emailControl = (forms: QorFormBuilder, hint: Observable<string>) =>
  forms.email('', 'E-mail aggiuntiva', {
    errorMessages: { email: () => 'Inserisci una e-mail valida' },
    hint,
  });

/**
 * Gives a part of the control options, which can be passed alone or spread among others.
 */
const required = (text: string) => ({ required: true, errorMessages: { required: () => text } });

/**
 * One component draws both the editable and the read-only state, so a field has to handle both.
 */
const rendererFor = <C>(field: Type<unknown>, configuration: C): ControlRenderConfig<C> => ({
  configuration,
  controlComponent: field,
  controlReadonlyComponent: field,
});

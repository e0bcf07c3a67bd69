/*
 * Turns a field of the contract and its template settings into a form control. A table gives the
 * builder for the template's display mode or, without one, for the field's type. The builder joins
 * a start value and a label with the rules from `control-options`, and radio and select fields
 * also get their choices from `option-values`. Optional items of the offer are different: they
 * become a group built from the offer's own data.
 */
import { Injector } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { startOfToday } from 'date-fns';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { qorRenderStackedGroup } from '@qor/forms/group-layout';
import { AdesioneConfig, VoceProdotto } from '@vesk-common/adesione/models/adesione';
import { FieldTemplateSettings } from '@vesk-common/adesione/models/contract-template';
import { FieldType } from '@vesk-contracts/models/field-settings';
import {
  ContractField,
  buildBaseFieldControlOptions,
  buildCheckboxFieldControlOptions,
  buildDateFieldControlOptions,
  buildNumberFieldControlOptions,
  buildStringFieldControlOptions,
} from './control-options';
import { renderButtonConfirm } from './custom-builders';
import { buildValuesFieldControl } from './option-values';

type VociProdotto = AdesioneConfig['vociProdotto'];

type FieldBuilder = (
  fieldSettings: ContractField,
  settings: FieldTemplateSettings,
  fb: QorFormBuilder,
  injector: Injector,
  vociProdotto: VociProdotto,
) => AbstractControl | null;

const labelOf = ({ label }: FieldTemplateSettings) => label ?? '';
/** Templates without a default may have false, 0 or an empty text. */
const defaultOf = ({ defaultValue }: FieldTemplateSettings) => defaultValue || null;

/**
 * `kind` is the name of the form builder's method to call. The three kinds of text field differ in
 * nothing else here.
 */
const typed =
  (kind: 'input' | 'password' | 'email'): FieldBuilder =>
  (fieldSettings, settings, fb, injector) =>
    fb[kind](
      defaultOf(settings) as string | null,
      labelOf(settings),
      buildStringFieldControlOptions(fieldSettings, settings, injector),
    );

const buildInputTextFieldControl = typed('input');
const buildInputPasswordFieldControl = typed('password');
const buildInputEmailFieldControl = typed('email');

const buildPhoneFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) =>
  fb.phoneNumber(
    defaultOf(settings) as string | null,
    labelOf(settings),
    buildBaseFieldControlOptions(fieldSettings, settings, injector),
  );

/**
 * Uses `??` instead of `defaultOf`, because 0 is a real number to start with: a default of 0 stays
 * 0, where `defaultOf` would give null.
 */
const buildInputNumberFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) =>
  fb.number(
    (settings.defaultValue as number) ?? null,
    labelOf(settings),
    buildNumberFieldControlOptions(fieldSettings, settings, injector),
  );

const buildDateFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) => {
  // With `defaultAsTimestamp` the field starts at today's local midnight, and a default value of
  // the template is ignored.
  const start = settings.defaultAsTimestamp ? startOfToday() : (defaultOf(settings) as Date | null);
  // The options need `start` too. Without it, their reset value would be the template's default
  // instead of today.
  const options = buildDateFieldControlOptions(fieldSettings, settings, injector, start);
  return fb.date(start, labelOf(settings), options);
};

/**
 * A default of false stays false, and only a missing one becomes null.
 */
const buildCheckboxFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) =>
  fb.checkbox(
    (settings.defaultValue as boolean) ?? null,
    labelOf(settings),
    buildCheckboxFieldControlOptions(fieldSettings, settings, injector),
  );

const buildRadioFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) =>
  fb.radio(
    defaultOf(settings),
    labelOf(settings),
    buildValuesFieldControl(fieldSettings, settings, injector),
    buildBaseFieldControlOptions(fieldSettings, settings, injector),
  );

const buildSelectFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) => {
  // These come from the field, so they are the same for all templates. A list that is searched on
  // the server is searchable even if the field doesn't say so, because it has no choices to offer
  // until the user types.
  const { emptyText, multiple, options, searchable } = fieldSettings;
  return fb.select(
    defaultOf(settings),
    labelOf(settings),
    buildValuesFieldControl(fieldSettings, settings, injector),
    {
      ...buildBaseFieldControlOptions(fieldSettings, settings, injector),
      emptyText,
      multiple,
      searchable: searchable || Boolean(options?.remoteApi && options.remoteSearch),
    },
  );
};

/**
 * Shares the options of a checkbox, so a required button is valid only with the value true.
 */
const buildButtonConfirmFieldControl: FieldBuilder = (fieldSettings, settings, fb, injector) =>
  fb.control(
    settings.defaultValue ?? null,
    labelOf(settings),
    renderButtonConfirm({}),
    buildCheckboxFieldControlOptions(fieldSettings, settings, injector),
  );

/** The optional items of the offer. Each has a hidden value, which the contract needs. */
function buildVociOpzionaliGroup(voci: VoceProdotto[] | null | undefined, fb: QorFormBuilder) {
  // Without a list there is no control, and the form of the step leaves the field out. An empty
  // list still gives a group, with nothing in it.
  if (!voci) {
    return null;
  }
  // Each item is keyed by its id, so the value looks like `{ 7: { opzionato: false, valore: '12' }
  // }`. `valore` is hidden but must stay enabled, because Angular leaves disabled controls out of
  // a group's value.
  const groups = voci.map(({ idProdottiVoceCnt, descrizione, tooltip, valore }) => [
    idProdottiVoceCnt,
    fb.group({
      opzionato: fb.checkbox(false, descrizione, { hint: tooltip }),
      valore: fb.input(valore as string, 'Valore', { hidden: true, disabled: false }),
    }),
  ]);
  // A record sorts its numeric keys. The layout keeps the order of the offer.
  const layout = qorRenderStackedGroup(voci.map(({ idProdottiVoceCnt }) => String(idProdottiVoceCnt)));
  return fb.group(Object.fromEntries(groups), layout);
}

/** To add a kind of field, add its builder here. */
const BUILDERS: Record<FieldType | 'button', FieldBuilder> = {
  text: buildInputTextFieldControl,
  number: buildInputNumberFieldControl,
  password: buildInputPasswordFieldControl,
  email: buildInputEmailFieldControl,
  date: buildDateFieldControl,
  checkbox: buildCheckboxFieldControl,
  select: buildSelectFieldControl,
  radio: buildRadioFieldControl,
  phone: buildPhoneFieldControl,
  button: buildButtonConfirmFieldControl,
  // The two entries for optional items ignore the settings of the field and the template, and
  // differ only in the list of the offer that they read.
  vociEE: (_field, _settings, fb, _injector, voci) => buildVociOpzionaliGroup(voci?.vociEE, fb),
  vociGAS: (_field, _settings, fb, _injector, voci) => buildVociOpzionaliGroup(voci?.vociGAS, fb),
};

/** The values of `modalitaVisualizzazione`. They replace the field's own control. */
const DISPLAY_MODES: Partial<Record<string, keyof typeof BUILDERS>> = {
  RadioButton: 'radio',
  Select: 'select',
  Button: 'button',
  Checkbox: 'checkbox',
};

/** Null for optional items that the offer doesn't have. */
export const buildFieldControl: FieldBuilder = (fieldSettings, settings, ...tools) => {
  // The template's display mode wins: a select field with the mode 'RadioButton' is built as radio
  // buttons. A missing or unknown mode finds nothing in the table, so the field's type counts. The
  // modes for radio and select need a field with `options`, because building the choices throws
  // without them.
  const type = DISPLAY_MODES[settings?.modalitaVisualizzazione ?? ''] ?? fieldSettings.type;
  // A type that has no builder becomes a plain text field.
  return (BUILDERS[type] ?? buildInputTextFieldControl)(fieldSettings, settings, ...tools);
};

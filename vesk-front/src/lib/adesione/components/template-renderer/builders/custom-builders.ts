import { Injector, Type } from '@angular/core';
import { Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import {
  CustomElementType,
  CustomLayoutElement,
  DownloadConfirmSettings,
  OfferSummarySettings,
  UploadSettings,
} from '@vesk-common/adesione/models/contract-template';
import { elementsOf, isFieldLayoutElement } from '@vesk-contracts/helpers/layout-elements';
import { hideIfPagamentoNotRecurrent } from '../../../const/pagamento.rules';
import { AdesioneState, ContrattoAdesione } from '../../../stores/adesione-store/adesione.models';
import { selectStateFn } from '../../../stores/adesione-store/adesione.selectors';
import { currentAdesione } from '../../../validators/contract-values';
import { ActivateRecurringPaymentRenderer } from '../renderers/activate-recurring-payment/activate-recurring-payment.renderer';
import { ButtonConfirmRenderer } from '../renderers/button-confirm/button-confirm.renderer';
import { DividerRenderer } from '../renderers/divider/divider.renderer';
import { FileDownloadRenderer } from '../renderers/file-download/file-download.renderer';
import { FileUploadRenderer } from '../renderers/file-upload/file-upload.renderer';
import { OfferSummaryRenderer } from '../renderers/offer-summary/offer-summary.renderer';
import { buildBooleanFieldControl } from './control-options';

/** The settings of all kinds of elements. Each kind has some of them. */
export type CustomSettings = DownloadConfirmSettings & UploadSettings & OfferSummarySettings;

type CustomBuilder = (
  settings: CustomSettings,
  element: CustomLayoutElement,
  fb: QorFormBuilder,
  injector: Injector,
) => QorFormControl;

const rendererFor =
  <C>(renderer: Type<QorFormControlRendererBase<C>>) =>
  (configuration: C): ControlRenderConfig<C> => ({
    configuration,
    controlComponent: renderer,
    controlReadonlyComponent: renderer,
  });

export const renderButtonConfirm = rendererFor(ButtonConfirmRenderer);
const renderFileDownload = rendererFor(FileDownloadRenderer);
const renderFileUpload = rendererFor(FileUploadRenderer);
const renderActivateRecurringPayment = rendererFor(ActivateRecurringPaymentRenderer);
const renderOfferSummary = rendererFor(OfferSummaryRenderer);

/** Emits true while the contract lacks a value. */
const lacks = (injector: Injector, valueOf: (model: ContrattoAdesione) => unknown) =>
  injector.get(Store).select(selectStateFn(({ model }) => !valueOf(model)));

const buildFileDownloadFieldControl: CustomBuilder = ({ label, required, description }, { id }, fb) =>
  fb.control(null, id, renderFileDownload({ id, name: label, required, description }));

const buildFileUploadFieldControl: CustomBuilder = (settings, { id }, fb) =>
  fb.control(null, id, renderFileUpload({ id, ...settings, autoUpload: true }));

const buildDownloadConfirmFieldControl: CustomBuilder = (settings, _, fb, injector) => {
  const { label, required, idDownloadSettings } = settings;
  const disabled = lacks(injector, ({ downloads }) => downloads?.[idDownloadSettings]);
  return fb.control(null, label ?? '', renderButtonConfirm({ disabled }), {
    validators: required ? Validators.requiredTrue : null,
  });
};

/** True if the layout has the consent to recurring payments on the current step or an earlier one. */
function hasConsent({ config, ui }: AdesioneState): boolean {
  const steps = config!.template.layout.slice(0, ui.currentStepIdx! + 1);
  const fields = steps.flatMap(elementsOf).filter(isFieldLayoutElement);
  return fields.some(({ field }) => field === 'ConfermaPagamentoRicorrente');
}

const buildActivateRecurringPaymentFieldControl: CustomBuilder = ({ label }, _, fb, injector) => {
  const disabled = lacks(injector, ({ Pagamento }) => Pagamento?.ConfermaPagamentoRicorrente);
  const lacksCard = lacks(
    injector,
    ({ Pagamento }) => Pagamento?.ConfermaPagamentoRicorrente && Pagamento.CartaDiCredito,
  );
  const state = currentAdesione(injector.get(Store));
  // A card that the customer registered for the twin offer counts here too, although each offer has its own button.
  const card = state.model.Pagamento?.CartaDiCredito;
  return fb.control(card ? true : null, label ?? '', renderActivateRecurringPayment({ disabled }), {
    // Without the consent, the customer could neither register a card nor complete the step.
    hidden: !hasConsent(state) || buildBooleanFieldControl(injector, hideIfPagamentoNotRecurrent),
    validators: Validators.requiredTrue,
    // A contract is sent without its card while the consent is missing. Another way to pay removes the consent.
    dynamicValidators: lacksCard.pipe(map((isMissing) => (isMissing ? () => ({ required: true }) : null))),
  });
};

const buildOfferSummaryControl: CustomBuilder = (settings, _, fb) =>
  fb.control(null, null, renderOfferSummary({ showSections: settings?.showSections }));

/** A disabled control has no value in the contract. */
const buildDivider: CustomBuilder = (_settings, _element, fb) =>
  fb.control(null, null, rendererFor(DividerRenderer)(null), { disabled: true });

/** To add a kind of element, add its builder here. */
const BUILDERS: Record<CustomElementType, CustomBuilder> = {
  download: buildFileDownloadFieldControl,
  upload: buildFileUploadFieldControl,
  downloadConfirm: buildDownloadConfirmFieldControl,
  activateRecurringPayment: buildActivateRecurringPaymentFieldControl,
  offerSummary: buildOfferSummaryControl,
  divider: buildDivider,
};

/** Null for a kind of element that this version of the app doesn't know. */
export function buildCustomControl(...[settings, element, ...tools]: Parameters<CustomBuilder>) {
  return BUILDERS[element.type]?.(settings, element, ...tools) ?? null;
}

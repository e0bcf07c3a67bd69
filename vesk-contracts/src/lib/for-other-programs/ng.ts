/*
 * Groups the services so that a module can provide them together.
 */
import { ContractTemplateService } from './contract-template.service';
import { FieldSettingsService } from './field-settings.service';

export const services = [ContractTemplateService, FieldSettingsService];

/*
 * Bundles two services in one array, to be registered together.
 */
import { ContractTemplateService } from './services/contract-template.service';
import { FieldSettingsService } from './services/field-settings.service';

export const services = [ContractTemplateService, FieldSettingsService];

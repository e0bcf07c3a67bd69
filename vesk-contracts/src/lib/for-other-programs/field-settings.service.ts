import { Injectable } from '@angular/core';
import { FieldSettingsRepository } from './field-settings.repository';

/** The same lists, for modules that provide the exported `services`. */
@Injectable()
export class FieldSettingsService extends FieldSettingsRepository {}

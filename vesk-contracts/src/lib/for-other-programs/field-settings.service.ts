import { Injectable } from '@angular/core';
import { FieldSettingsRepository } from './field-settings.repository';

/** The same lists, for as long as the designer's module lives. */
@Injectable()
export class FieldSettingsService extends FieldSettingsRepository {}

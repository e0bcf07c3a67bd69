import { Injector } from '@angular/core';
import {
  SpecializedForm,
  SpecializedFormEnvironment,
  SpecializedFormFactory,
  SpecializedFormParameters,
} from '../models/specialized-form';
import { InjectorWrapper } from './injector-wrapper';

/** The specialized forms of automated request types, by GUID in upper case. */
export type FormBindings = Readonly<
  Partial<Record<string, Partial<Record<SpecializedFormEnvironment, SpecializedFormFactory>>>>
>;

/** Returns null for a type without such a form. */
export function createBoundForm(
  bindings: FormBindings,
  injector: Injector,
  motivoGuid: string | null | undefined,
  environment: SpecializedFormEnvironment,
  fnParameters: SpecializedFormParameters,
): SpecializedForm | null {
  const create = bindings[motivoGuid?.toUpperCase() ?? '']?.[environment];
  return create?.(new InjectorWrapper(injector), fnParameters) ?? null;
}

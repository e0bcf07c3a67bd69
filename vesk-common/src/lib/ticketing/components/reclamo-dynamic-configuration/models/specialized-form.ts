import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { AnagraficaInfo, UserInfo } from '@vesk-common/auth/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import type { InjectorWrapper } from '../providers/injector-wrapper';
import { AidFieldDefinition, MotiviReclamoDynamicConfig } from '../../../models/motivi-reclamo';

/** For the customer who asks, or for the operator who sets the request type up. */
export type SpecializedFormEnvironment = 'user' | 'admin';

/** What the own form of an automated request type is made from. */
export interface SpecializedFormParameters {
  /** What the form for operators has set. */
  dynamicConfig?: MotiviReclamoDynamicConfig | null;
  idMotivoReclamo?: number;
  applicationFieldDefinitions?: readonly AidFieldDefinition[] | null;
  /** Whom the request is for. */
  anagrafica?: AnagraficaInfo;
  user?: UserInfo;
  frontStore?: Store;
  /** True while the form can only be read; gives its current value at once. */
  isDisabled: Observable<boolean>;
  motivoGuid?: string;
  environment?: SpecializedFormEnvironment;
  moduli?: ModuliKeys;
}

export interface SpecializedForm {
  title: string;
  /**
   * Its raw value becomes the request's `aidFields`, under the names of its controls. Patch it and read it through its
   * own methods alone: a form may turn lists into JSON text there.
   */
  formGroup: QorFormGroup;
}

export type SpecializedFormFactory = (
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
) => SpecializedForm;

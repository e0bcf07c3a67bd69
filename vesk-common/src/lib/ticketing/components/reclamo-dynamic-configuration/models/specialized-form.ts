import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { QorFormGroup } from '@qor/forms/form-group';
import { AnagraficaInfo, UserInfo } from '@vesk-common/auth/auth.models';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import type { InjectorWrapper } from '../providers/injector-wrapper';
import { AidFieldDefinition, MotiviReclamoDynamicConfig } from '../../../models/motivi-reclamo';

/** "user" is the customers' form, "admin" the form for the retailer's settings. */
export type SpecializedFormEnvironment = 'user' | 'admin';

/** The parameters of the specialized form of an automated request type. */
export interface SpecializedFormParameters {
  /** The retailer's settings, from the form for "admin". */
  dynamicConfig?: MotiviReclamoDynamicConfig | null;
  idMotivoReclamo?: number;
  applicationFieldDefinitions?: readonly AidFieldDefinition[] | null;
  /** The customer record of the request. */
  anagrafica?: AnagraficaInfo;
  user?: UserInfo;
  frontStore?: Store;
  /** Emits true while the form is read-only, and its current value at once. */
  isDisabled: Observable<boolean>;
  motivoGuid?: string;
  environment?: SpecializedFormEnvironment;
  moduli?: ModuliKeys;
}

export interface SpecializedForm {
  title: string;
  /**
   * Its raw value becomes the request's `aidFields`. Read and write it only through the methods of the group, because
   * some lists are stored as JSON text.
   */
  formGroup: QorFormGroup;
}

export type SpecializedFormFactory = (
  injector: InjectorWrapper,
  parameters: SpecializedFormParameters,
) => SpecializedForm;

import { Observable, shareReplay, switchMap } from 'rxjs';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { QorFormControlConfig } from '@vesk-common/framework/layout/forms/forms.service';
import { qorRenderOptions, qorRenderSelect } from '@vesk-common/framework/layout/forms/renderers';
import { ApiHttpClient } from '@vesk-common/utils/api-http-client';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { getOptionsFactoryFromAID } from '../../utils/get-options-factory-from-aid';
import { keepAsking } from '../../utils/keep-asking';
import { BancaConStato, getBancheStatoDomiciliazione } from './functions/banche';
import { ContactOption, FindContatto, findContatto, getContactOptions } from './functions/contatti';
import { ContiCorrentiParameters } from './functions/get-parameters';
import { RigaDaAssociare, getRigheContrattoDaAssociare } from './functions/righe-contratto';
import { getTipiPagamentoSelect } from './functions/tipi-pagamento';

export type Controls = Record<string, QorFormControlConfig>;

/** What the generations of the form draw each in its way. Their rules are the same. */
export interface ContiCorrentiFields {
  select: typeof qorRenderSelect;
  /** Few choices. */
  choice: typeof qorRenderOptions;
  phone: ControlRenderConfig;
  /** The contract lines to choose from. */
  lines: (righe$: Observable<RigaDaAssociare[]>) => ControlRenderConfig;
  /** Label of the kind of collection. */
  tipoIncasso: string;
  /** Of the errors that tell their own text. */
  errorKey: string;
}

/** What the controls are made from. Each list is asked for once. */
export interface ContiCorrentiSources {
  parameters: ContiCorrentiParameters;
  fields: ContiCorrentiFields;
  client: ApiHttpClient;
  righe$: Observable<RigaDaAssociare[]>;
  banche$: Observable<BancaConStato[]>;
  contatti$: Observable<ContactOption[]>;
  findContatto: FindContatto;
  getTipiPagamento: (idRigheContratto: readonly string[]) => Observable<QorListItem[]>;
}

export function getSources(
  injector: InjectorWrapper,
  parameters: ContiCorrentiParameters,
  fields: ContiCorrentiFields,
): ContiCorrentiSources {
  const client = injector.getAuthHttpService();
  const { idAnagrafica, applicationFieldDefinitions } = parameters;
  const once = <T>(answer: Observable<T>) => keepAsking(answer).pipe(shareReplay(1));
  const getTipiPagamento = getTipiPagamentoSelect(injector.getHttpService(), parameters);
  return {
    parameters,
    fields,
    client,
    righe$: once(getRigheContrattoDaAssociare(client, idAnagrafica)),
    banche$: once(getBancheStatoDomiciliazione(client, idAnagrafica)),
    contatti$: once(
      getOptionsFactoryFromAID(applicationFieldDefinitions, 'IDIntestatario').pipe(
        switchMap((options) => getContactOptions(client, options)),
      ),
    ),
    findContatto: (id) => keepAsking(findContatto(client, id)),
    getTipiPagamento: (idRigheContratto) => keepAsking(getTipiPagamento(idRigheContratto)),
  };
}

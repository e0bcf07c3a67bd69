import { Observable, switchMap } from 'rxjs';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions, QorFormControl } from '@qor/forms/form-control';
import { GroupLayout } from '@qor/forms/group-layout';
import { QorListItem } from '@qor/select/list-item';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { loadChoices, loadChoicesOnce } from '@vesk-common/http/retry-until-loaded';
import { InjectorWrapper } from '../../providers/injector-wrapper';
import { getOptionsFactoryFromAID } from '../../utils/get-options-factory-from-aid';
import { BancaConStato, getBancheStatoDomiciliazione } from './functions/banche';
import { ContactOption, FindContatto, findContatto, getContactOptions } from './functions/contatti';
import { ContiCorrentiParameters } from './functions/get-parameters';
import { RigaDaAssociare, getRigheContrattoDaAssociare } from './functions/righe-contratto';
import { getTipiPagamentoSelect } from './functions/tipi-pagamento';

/** The parts of the form that differ between web pages and the app. */
export interface ContiCorrentiDesign {
  form: QorFormBuilder;
  layout: GroupLayout;
  /** Makes a field with two answers. */
  either: (value: unknown, label: string, answers: QorListItem[], options?: ControlOptions) => QorFormControl;
  phone: (label: string, options: ControlOptions) => QorFormControl;
  righeContratto: (label: string, righe$: Observable<RigaDaAssociare[] | null | undefined>) => QorFormControl;
  labelTipologiaIncasso: string;
  /** The key of the errors of an IBAN. Their value is the text. */
  ibanErrorKey: string;
}

/** The settings and lists from which the controls are made. Each list is loaded once. */
export interface ContiCorrentiSources {
  parameters: ContiCorrentiParameters;
  client: ApiHttpClient;
  righe$: Observable<RigaDaAssociare[] | null | undefined>;
  banche$: Observable<BancaConStato[] | null | undefined>;
  contatti$: Observable<ContactOption[] | null | undefined>;
  findContatto: FindContatto;
  getTipiPagamento: (idRigheContratto: readonly string[]) => Observable<QorListItem[] | null | undefined>;
}

export function getSources(
  injector: InjectorWrapper,
  parameters: ContiCorrentiParameters,
): ContiCorrentiSources {
  const client = injector.getAuthHttpService();
  const { idAnagrafica, applicationFieldDefinitions } = parameters;
  const getTipiPagamento = getTipiPagamentoSelect(injector.getHttpService(), parameters);
  return {
    parameters,
    client,
    righe$: loadChoicesOnce(getRigheContrattoDaAssociare(client, idAnagrafica)),
    banche$: loadChoicesOnce(getBancheStatoDomiciliazione(client, idAnagrafica)),
    contatti$: loadChoicesOnce(
      getOptionsFactoryFromAID(applicationFieldDefinitions, 'IDIntestatario').pipe(
        switchMap((options) => getContactOptions(client, options)),
      ),
    ),
    findContatto: (id) => loadChoices(findContatto(client, id)),
    getTipiPagamento: (idRigheContratto) => loadChoices(getTipiPagamento(idRigheContratto)),
  };
}

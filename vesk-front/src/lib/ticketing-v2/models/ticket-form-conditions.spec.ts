import { MotiviReclamoConfig, MotivoReclamoDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { TicketFormConditions } from './ticket-form-conditions';
import { TicketSystemConfiguration } from './ticket-remote-data';

const AUTOMATED = 'da91972c-5ac2-4381-8d18-1a1f74ad0ce5';
const uploadKind = (isUpload: boolean, hidden = false) => ({
  idMotiviReclamoDocumenti: 1,
  descrizione: '',
  hidden,
  documentDefinition: { isUpload },
});

interface Parts {
  config?: MotiviReclamoConfig;
  type?: Partial<MotivoReclamoDefinition>;
  more?: Partial<TicketSystemConfiguration>;
}

function parts({ config = {}, type, more }: Parts): string[] {
  const conditions = new TicketFormConditions({
    isCreation: true,
    ticketInformations: null,
    ticketSystemConfiguration: { motiviReclamoConfig: config, ...more },
    motivoReclamo: { idMotivoReclamo: 1, ...type },
  });
  const tests = {
    sites: conditions.canIncludeSedi(),
    invoices: conditions.canIncludeFatture(),
    fields: conditions.canIncludeAIDFields(),
    reading: conditions.canIncludeDownloadDocuments(),
    uploads: conditions.canIncludeUploadDocuments(),
    own: conditions.canIncludeSpecializedForm(),
    answer: conditions.canIncludeSoluzione(),
    code: conditions.canIncludeOtp({ 'fen-hvx-x-014': true }),
  };
  return Object.entries(tests).flatMap(([name, isIn]) => (isIn ? name : []));
}

const fields = { aidFieldsDefinition: [{ name: 'a', caption: 'A' }] };

it.each<[string, Parts, string[]]>([
  ['of no settings', {}, ['sites']],
  ['without sites', { config: { maxNumeroSedi: 0 } }, []],
  ['about invoices', { config: { maxNumeroSedi: 3, minNumeroFatture: 1 } }, ['invoices']],
  ['about paid and unpaid invoices', { config: { statoPagamento: 3 } }, ['invoices']],
  ['with fields', { type: { useFieldDefinition: true }, more: fields }, ['sites', 'fields']],
  ['with fields that it does not use', { more: fields }, ['sites']],
  [
    'with documents',
    { config: { maxNumeroSedi: 0, motiviReclamoDocumenti: [uploadKind(true), uploadKind(false, true)] } },
    ['reading', 'uploads'],
  ],
  [
    'with hidden documents',
    { config: { maxNumeroSedi: 0, motiviReclamoDocumenti: [uploadKind(true, true)] } },
    [],
  ],
  [
    'that is automated',
    {
      config: { maxNumeroSedi: 0, otpRequired: true },
      type: { motivoGuid: AUTOMATED, useFieldDefinition: true },
      more: { ...fields, motiviReclamoDynamicConfig: {} },
    },
    ['own', 'code'],
  ],
  ['that is automated and was never set up', { type: { motivoGuid: AUTOMATED } }, ['sites']],
])('the form of a type %s', (_, given, expected) => {
  expect(parts(given)).toEqual(expected);
});

it('asks for no code if the module is off', () => {
  const ticketSystemConfiguration = { motiviReclamoConfig: { otpRequired: true } };
  const conditions = new TicketFormConditions({
    isCreation: true,
    ticketInformations: null,
    ticketSystemConfiguration,
    motivoReclamo: { idMotivoReclamo: 1 },
  });
  expect([conditions.canIncludeOtp(undefined), conditions.canIncludeOtp({})]).toEqual([false, false]);
});

import { DetailGroupRows } from '../../models/detail-source';

/** Fields for all details that show a site. */
export const SEDE_GROUP: DetailGroupRows = {
  groupId: 'sede',
  label: 'Sede',
  fields: {
    idsede: { label: 'ID' },
    descrizioneSede: { label: 'Descrizione' },
    idtipiSede: { label: 'Tipo [ID]' },
    tipiSede: { label: 'Tipo' },
    idsedeFatturazione: { label: 'Sede Fatturazione' },
    codiceSede: { label: 'Codice Sede' },
    cellulare: { label: 'Cellulare' },
    telefono: { label: 'Telefono' },
    fax: { label: 'Fax' },
    email: { label: 'E-Mail' },
    indirizzo: { label: 'Indirizzo' },
    cap: { label: 'CAP' },
    localita: { label: 'Località' },
    provincia: { label: 'Provincia' },
    nazione: { label: 'Nazione' },
  },
};

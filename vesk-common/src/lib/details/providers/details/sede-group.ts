import { DetailGroupRows } from '../../models/detail-source';

/** What all details of a site show of it. */
export const SEDE_GROUP: DetailGroupRows = {
  groupId: 'sede',
  label: 'Sede',
  fields: [
    { fieldRef: 'idsede', label: 'ID' },
    { fieldRef: 'descrizioneSede', label: 'Descrizione' },
    { fieldRef: 'idtipiSede', label: 'Tipo [ID]' },
    { fieldRef: 'tipiSede', label: 'Tipo' },
    { fieldRef: 'idsedeFatturazione', label: 'Sede Fatturazione' },
    { fieldRef: 'codiceSede', label: 'Codice Sede' },
    { fieldRef: 'cellulare', label: 'Cellulare' },
    { fieldRef: 'telefono', label: 'Telefono' },
    { fieldRef: 'fax', label: 'Fax' },
    { fieldRef: 'email', label: 'E-Mail' },
    { fieldRef: 'indirizzo', label: 'Indirizzo' },
    { fieldRef: 'cap', label: 'CAP' },
    { fieldRef: 'localita', label: 'Località' },
    { fieldRef: 'provincia', label: 'Provincia' },
    { fieldRef: 'nazione', label: 'Nazione' },
  ],
};

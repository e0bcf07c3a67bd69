import {
  CellSpec,
  GroupLayout,
  SectionSpec,
  qorRenderResponsiveGroupWithSections,
} from '@qor/forms/group-layout';

/** A third of the row on wide screens. */
export const third = (name: string): CellSpec => [name, [12, 6, 6, 4]];
const half = (name: string): CellSpec => [name, [12, 6]];
const whole = (name: string): CellSpec => name;

/** `company` sets the width of the fields for companies. */
export function getSections(company = whole): SectionSpec[] {
  return [
    { title: 'Sede', rows: [['RigheContrattoDaAssociare', 'ModalitaPagamentoEE', 'ModalitaPagamentoGAS']] },
    {
      title: 'Banca',
      rows: [
        [
          'IDBanca',
          third('MandatoSepaTipo'),
          third('MandatoSepaDal'),
          third('MandatoSepaLuogo'),
          third('MandatoSepaData'),
          third('IBAN'),
          third('IDTipologiaIncasso'),
        ],
      ],
    },
    {
      title: 'Intestatario del conto corrente',
      rows: [
        [
          'IDIntestatario',
          'TipoPersona',
          third('Nome'),
          third('Cognome'),
          'CodiceFiscale',
          company('PIVA'),
          company('RagSoc'),
          third('Telefono'),
          third('Cellulare'),
        ],
      ],
    },
    {
      title: 'Sottoscrittore del mandato',
      rows: [
        [
          'IntestatarioNoReferente',
          'IDReferente',
          'TipoPersona_Referente',
          third('Nome_Referente'),
          third('Cognome_Referente'),
          'CodiceFiscale_Referente',
          third('Telefono_Referente'),
          third('Cellulare_Referente'),
        ],
      ],
    },
  ];
}

export function getSettingsSections(): SectionSpec[] {
  return [
    { title: 'Sede', rows: [['TipiPagamentoSelezionabili']] },
    { title: 'Banca', rows: [['IDBancaSelectionMode']] },
    {
      title: 'Nuova banca',
      rows: [
        [
          half('MandatoSepaTipoPredefinito'),
          half('IsTipoMandatoEditable'),
          half('MandatoSepaTipoBusiness'),
          half('IsTipoMandatoBusinessEditable'),
          half('TipologiaIncassoPredefinito'),
          half('IsTipologiaIncassoEditable'),
          half('IsInizioValiditaEditable'),
          half('IsDataSottoscrizioneEditable'),
        ],
      ],
    },
    {
      title: 'Intestatario e sottoscrittore',
      rows: [['IntestatarioSelectionMode', 'IntestatarioTipoPersona', 'ReferenteSelectionMode']],
    },
  ];
}

/** Sections with headings instead of panels. */
export function withHeadings(sections: SectionSpec[]): GroupLayout {
  const layout = qorRenderResponsiveGroupWithSections({ sections });
  return { sections: layout.sections.map((section) => ({ ...section, look: 'plain' })) };
}

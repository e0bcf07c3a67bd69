import { CellSpec, SectionSpec, qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';

const half = (name: string): CellSpec => [name, [12, 6, 6, 6]];

/** The layout of a site with its address and contacts. `ownSection` holds the other fields of the request type. */
export function addressLayout(ownSection: SectionSpec) {
  return qorRenderResponsiveGroupWithSections({
    sections: [
      { title: 'Sede', rows: [['SEDE']] },
      {
        title: 'Indirizzo',
        rows: [
          ['Provincia', 'Localita'].map(half),
          ['CAP', 'IDDUG'].map(half),
          ['Toponimo', 'Civico'].map(half),
          ['Frazione', 'DescrizioneSede'].map(half),
        ],
      },
      { title: 'Contatti', rows: [['Telefono', 'Cellulare', 'Email']] },
      ownSection,
    ],
  });
}

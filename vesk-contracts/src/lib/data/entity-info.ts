/**
 * Maps the name of each contract entity to an Italian label and description. The keys are the
 * names that the header filters use, such as `SedeFornitura` and `EE`, so a key renamed here alone
 * loses its connection to the conditions there. Keys are case-sensitive: `ENTITY_INFO['EE'].label`
 * is 'Dati tecnici EE', but `ENTITY_INFO['ee']` is undefined. The type `Record<string,
 * InfoRecord>` accepts such a name as well, so code that takes entity names from data has to allow
 * for a missing record. A record that exists has both texts, since neither is optional.
 */
export interface InfoRecord {
  label: string;
  description: string;
}

/** Labels of the contract's entities, which are its parts. */
export const ENTITY_INFO: Record<string, InfoRecord> = {
  Info: { label: 'Info', description: 'Dati generici del contratto' },
  Volturato: { label: 'Volturato', description: 'Dati relativi al soggetto volturato' },
  Anagrafica: { label: 'Anagrafica', description: 'Dati anagrafici del contratto' },
  ContattoLegale: { label: 'Contatto Legale', description: 'Contatto legale' },
  Utente: { label: 'Utente', description: 'Dettaglio utente' },
  SedeLegale: { label: 'Sede legale', description: 'Dati di dettaglio della sede legale' },
  SedeFatturazione: {
    label: 'Sede fatturazione',
    description: 'Dati di dettaglio della sede di fatturazione',
  },
  SedeFornitura: { label: 'Sede fornitura', description: 'Dati di dettaglio della sede di fornitura' },
  CoincidenzaSedi: { label: 'Coincidenza sedi', description: 'Flag di coincidenza delle sedi' },
  EE: { label: 'Dati tecnici EE', description: 'Dati tecnici di scheda tecnica energia' },
  GAS: { label: 'Dati tecnici GAS', description: 'Dati tecnici di scheda tecnica gas' },
  Pagamento: { label: 'Pagamento', description: 'Dati di pagamento' },
  IntestatarioCC: { label: 'Intestatario CC', description: 'Intestatario del conto corrente' },
  SottoscrittoreSDD: { label: 'Sottoscrittore SDD', description: 'Sottoscrittore SDD' },
  FirmatarioContratto: { label: 'Firmatario contratto', description: 'Firmatario del contratto' },
  CoincidenzaContatti: { label: 'Coincidenza contatti', description: 'Flag di coincidenza dei contatti' },
  AidRighe: { label: 'AID righe contratto', description: 'Campi aid delle righe contratto' },
  VolturaTitoloIII: { label: 'Voltura Titolo III', description: 'Campi Voltura Titolo III' },
  VolturaTitoloIV: { label: 'Voltura Titolo IV', description: 'Campi Voltura Titolo IV' },
  SwitchInConVoltura: { label: 'Switch In con Voltura', description: 'Campi Switch In con Voltura' },
  VociOpzionali: { label: 'Voci opzionali', description: 'Voci opzionali' },
  Custom: { label: 'Personalizzati', description: 'Dati personalizzati' },
};

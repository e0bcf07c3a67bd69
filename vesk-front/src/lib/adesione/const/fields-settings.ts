import { FieldsSettings } from '@vesk-contracts/models/field-settings';
import { AdesioneState } from '../stores/adesione-store/adesione.models';
import { aidRigheSettings, anagraficaSettings, infoSettings, utenteSettings } from './anagrafica.settings';
import {
  coincidenzaContattiSettings,
  contattoLegaleSettings,
  firmatarioContrattoSettings,
  intestatarioCCSettings,
  sottoscrittoreSDDSettings,
} from './contatti.settings';
import { eeSettings, gasSettings, vociOpzionaliSettings } from './forniture.settings';
import { pagamentoSettings } from './pagamento.settings';
import {
  coincidenzaSediSettings,
  sedeFatturazioneSettings,
  sedeFornituraSettings,
  sedeLegaleSettings,
} from './sedi.settings';
import {
  switchInConVolturaSettings,
  volturaTitoloIIISettings,
  volturaTitoloIVSettings,
  volturatoSettings,
} from './volture.settings';

/** All fields that a template can use. Import them only in the enrollment, to keep the app's start small. */
export const FIELDS_SETTINGS: FieldsSettings<AdesioneState> = {
  Info: infoSettings,
  Volturato: volturatoSettings,
  Anagrafica: anagraficaSettings,
  AidRighe: aidRigheSettings,
  Utente: utenteSettings,
  SedeFornitura: sedeFornituraSettings,
  SedeLegale: sedeLegaleSettings,
  SedeFatturazione: sedeFatturazioneSettings,
  ContattoLegale: contattoLegaleSettings,
  FirmatarioContratto: firmatarioContrattoSettings,
  SottoscrittoreSDD: sottoscrittoreSDDSettings,
  IntestatarioCC: intestatarioCCSettings,
  CoincidenzaContatti: coincidenzaContattiSettings,
  CoincidenzaSedi: coincidenzaSediSettings,
  GAS: gasSettings,
  EE: eeSettings,
  VolturaTitoloIII: volturaTitoloIIISettings,
  VolturaTitoloIV: volturaTitoloIVSettings,
  SwitchInConVoltura: switchInConVolturaSettings,
  Pagamento: pagamentoSettings,
  VociOpzionali: vociOpzionaliSettings,
};

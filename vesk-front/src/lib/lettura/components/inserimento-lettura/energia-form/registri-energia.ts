import { SchedaTecnicaEe } from '@vesk-front/sede/models/sede';
import { RegistroEnergia } from '../../../models/lettura-save-body';
import { FieldRefusal, INFERIORE, maxReading } from '../lettura-form/registri';

/** The registers of one kind of energy on a meter. */
interface GruppoRegistri {
  isRequired: boolean;
  max: number;
  registri: { name: RegistroEnergia; label: string }[];
}

const GRANDEZZE = ['Attiva', 'Reattiva', 'Potenza'] as const;

/** F4 is the register of a meter without time bands. */
const SINGLE_BAND = { F4: '' };
const THREE_BANDS = { F1: ' Prima Fascia', F2: ' Seconda Fascia', F3: ' Terza Fascia' };

export const REGISTRI_ENERGIA = GRANDEZZE.flatMap((grandezza) =>
  (['F4', 'F1', 'F2', 'F3'] as const).map((fascia): RegistroEnergia => `Lettura${grandezza}${fascia}`),
);

export function getGruppiRegistri(sheet: SchedaTecnicaEe): GruppoRegistri[] {
  const fasce = sheet.numeroFasce === 1 ? SINGLE_BAND : THREE_BANDS;
  return GRANDEZZE.map((grandezza) => ({
    isRequired: grandezza === 'Attiva',
    max: maxReading(sheet[`numeroCifre${grandezza}`], 12),
    registri: Object.entries(fasce).map(([fascia, label]) => ({
      name: `Lettura${grandezza}${fascia}` as RegistroEnergia,
      label: grandezza + label,
    })),
  }));
}

const ERRORS = { NotValid: { wrong: true }, Required: { required: true }, Inferiore: INFERIORE };

/** Reads an error key such as "letturaAttivaF1Inferiore", which names the register and its error. */
export function readRefusal(key: string): FieldRefusal<RegistroEnergia> | undefined {
  const [, register, flag] = /^l(ettura\w+F[1-4])(NotValid|Required|Inferiore)$/.exec(key) ?? [];
  return register
    ? { control: `L${register}` as RegistroEnergia, errors: ERRORS[flag as keyof typeof ERRORS] }
    : undefined;
}

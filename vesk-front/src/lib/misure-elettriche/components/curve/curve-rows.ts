import { ByPod, HourlySlots } from '../../models/misure';

/** The site of a withdrawal point, with the fields that the table shows. */
interface PointSite {
  descrizioneSede?: string | null;
  indirizzoFull?: string;
  'idanagraficaNavigation.ragSoc'?: string | null;
}

/** Table rows of hourly energy: one for each withdrawal point and day. */
export function curveRows(
  days: ByPod<{ day: Date; measures?: HourlySlots }>,
  siteOf: (pod: string) => PointSite | undefined,
) {
  return Object.entries(days).flatMap(([pod, daysOfPoint]) => {
    const site = siteOf(pod);
    return (daysOfPoint ?? []).map(({ day, measures }) => ({
      day,
      pod,
      descrizione: site?.descrizioneSede,
      indirizzoFull: site?.indirizzoFull,
      anagraficaRagSoc: site?.['idanagraficaNavigation.ragSoc'],
      hours: measures,
    }));
  });
}

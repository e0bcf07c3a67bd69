import { daysFromToday } from '../dates.ts';
import { type Call, type Feature, type Handler, Refusal, envelope } from '../feature.ts';
import { ownedBy } from '../people.ts';
import { type LetturaEne, type LetturaGas, letture, sedi } from './sites.ts';
import { contratti } from './supplies.ts';

/** The contract line of a reading. Refuses the reading when the line doesn't accept one for this day. */
function openLine({ world, person, body }: Call) {
  const line = contratti(world)
    .all.filter(ownedBy(person))
    .find(({ idrigaContratto }) => idrigaContratto === body.idRigaContratto);
  if (!line?.canInsertLettura || line.idsede !== body.idSede) {
    throw new Refusal({ periodoChiuso: true });
  }
  // Up to tomorrow, because the customer's day may have begun before the server's.
  if (body.data < String(line.finestraLetturaDal) || body.data >= daysFromToday(2)) {
    throw new Refusal({ dataNotValid: true });
  }
  return line;
}

/** Refuses a missing or wrong value, with an error such as "letturaAttivaF1Required". */
function checkRegister(name: string, value: number | null | undefined, isRequired = true): void {
  if (isRequired && (value === null || value === undefined)) {
    throw new Refusal({ [`${name}Required`]: true });
  }
  if (value && (value < 0 || !Number.isInteger(value))) {
    throw new Refusal({ [`${name}NotValid`]: true });
  }
}

const newest = <T extends LetturaGas | LetturaEne>(rows: T[], idsede: number) =>
  rows.filter(({ idSede }) => idSede === idsede).reduce((last, row) => (row.data > last.data ? row : last));

const saveGas: Handler = (call) => {
  const line = openLine(call);
  const { gas } = letture(call.world);
  const sheet = sedi(call.world).all.find(({ idsede }) => idsede === line.idsede)?.schedaTecnicaGasToday;
  const register =
    sheet && 'correttore' in sheet && sheet.correttore ? 'letturaCorrettore' : 'letturaContatore';
  const lettura = call.body[register];
  checkRegister(register, lettura);
  const last = newest(gas, line.idsede);
  if (lettura < last.lettura) {
    throw new Refusal({ letturaInferiore: true });
  }
  gas.push({ ...last, data: call.body.data, lettura, origineDati: 'Autolettura' });
  line.canInsertLettura = false;
  return envelope({ letturaSaved: true, notificaSent: call.body.sendNotifica });
};

const saveEnergia: Handler = (call) => {
  const line = openLine(call);
  const { energia } = letture(call.world);
  const last = newest(energia, line.idsede);
  const registers = Object.keys(last).filter((name) => name.startsWith('lettura')) as `lettura${string}F1`[];
  const row: LetturaEne = { ...last, data: call.body.data, origineDati: 'Autolettura' };
  for (const register of registers) {
    const value = call.body[register.replace('l', 'L')];
    checkRegister(register, value, register.includes('Attiva'));
    if (value !== null && value < last[register]) {
      throw new Refusal({ [`${register}Inferiore`]: true });
    }
    row[register] = value;
  }
  energia.push(row);
  line.canInsertLettura = false;
  return envelope({ letturaSaved: true, notificaSent: call.body.sendNotifica });
};

export const feature: Feature = {
  routes: { 'POST api/lettura/gas/save': saveGas, 'POST api/lettura/energia/save': saveEnergia },
};

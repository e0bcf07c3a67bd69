/** Who is to confirm the contract by a mailed link, and may have none, goes on once more. `done` is what they have. */
export function missingLink(done: string, isRefused: boolean) {
  const link = "l'email con il link per confermare il contratto";
  const doubt = isRefused ? `${link} non è partita` : `non sappiamo se ${link} è partita`;
  return {
    header: 'Manca la conferma via email',
    message: `${done}, ma ${doubt}. Chiudi e prosegui di nuovo per riceverla.`,
  };
}

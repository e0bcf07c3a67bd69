/*
 * Checks the state and step that a request is saved with. The cases go from drafts, which ignore
 * the workflow, through requests that follow a transition, to those that fall back on the first
 * state and step of their type.
 */
import { ReclamiStato } from '../../enums/ticketing/reclami-stato';
import { UnsendableRequest, getStatoStep } from './stato-step';

describe('where a saved request stands', () => {
  const config = { idStatoReclamo: 1, idStep: 4 };
  const toSix = { idStepPrev: 5, idStepNext: 6, idStato: 3 };
  const toSeven = { idStepPrev: 5, idStepNext: 7, idStato: 1, default: true };
  // Neither has an `idstep`, so without one added they stand at step null.
  const [draft, sent] = [ReclamiStato.SalvatoWeb, ReclamiStato.Aperto].map((idstatoReclamo) => ({
    idstatoReclamo,
  }));
  // The first transition leaves from null, where a draft starts; the other two leave step 5, where
  // `toSeven` is preferred although it comes later.
  const workflow = [{ ...toSix, idStepPrev: null }, toSix, toSeven];

  it.each<[string, Parameters<typeof getStatoStep>, [number, number | null]]>([
    ['a draft, whatever its workflow', [true, config, { ...sent, idstep: 5, workflow }], [10, null]],
    ['a new one', [false, config], [1, 4]],
    ['one without a workflow', [false, config, { ...sent, idstep: 5, workflow: [] }], [1, 4]],
    ['the preferred step', [false, config, { ...sent, idstep: 5, workflow }], [1, 7]],
    [
      'the first step, without a preferred one',
      [false, config, { ...sent, idstep: 5, workflow: [toSix] }],
      [3, 6],
    ],
    ['a draft that is sent', [false, config, { ...draft, workflow }], [3, 6]],
    [
      'a draft whose first transition names no earlier step',
      [false, config, { ...draft, workflow: [{ idStepNext: 6, idStato: 3 }] }],
      [3, 6],
    ],
    ['a draft whose workflow begins elsewhere', [false, config, { ...draft, workflow: [toSix] }], [1, 4]],
  ])('%s', (_, args, [idstatoReclamo, idstep]) => {
    expect(getStatoStep(...args)).toEqual({ idstatoReclamo, idstep });
  });

  // Both requests were already sent, so they must not fall back to the type's first step as a
  // draft would: nothing leaves step 8, and `toSix` leaves step 5, not null.
  it.each([
    [8, workflow],
    [null, [toSix]],
  ])('is nowhere when its workflow has no way on from the step %s', (idstep, workflow) => {
    expect(() => getStatoStep(false, config, { ...sent, idstep, workflow })).toThrow(UnsendableRequest);
  });
});

import { Action } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { ClearReclamo, UseReclamo } from './ticketing.actions';
import { TicketSelectionState } from './ticketing.models';
import { TicketingStore } from './ticketing.store';

describe('the selected request', () => {
  const reduce = createStateReducer<TicketSelectionState>(TicketingStore);
  const both = { local: { idReclamo: 7 }, global: { idReclamo: 9 } };
  const current = ({ local, global }: TicketSelectionState) =>
    TicketingStore.$currentIdReclamo$.projector(local.idReclamo, global.idReclamo);

  it.each<[string, Action, number | undefined]>([
    ['from a link', { type: UseReclamo.type, idReclamo: 5, mode: 'local' } as Action, 5],
    ['of the whole app', new UseReclamo(4, 'global'), 7],
    ['that is no id', { type: UseReclamo.type, idReclamo: '5', mode: 'local' } as Action, 7],
    ['cleared in one scope', new ClearReclamo('local'), 9],
    ['cleared', new ClearReclamo(), undefined],
  ])('%s', (_, action, id) => expect(current(reduce(both, action))).toBe(id));
});

/*
 * Checks which settings stop a customer from asking for another delivery of bills. The closed ways
 * may come as an array or as JSON text, and unreadable text closes nothing.
 */
import { canChangeDelivery } from './delivery-change';

describe('another delivery of bills', () => {
  it.each([
    ['no settings', null, 2, true],
    ['no way is closed', [], 2, true],
    ['the way is closed', [1, 2], 2, false],
    ['another one is closed', [12], 2, true],
    // 2 is an id, not a bit of 12.
    ['a text with another one', '[12]', 2, true],
    ['a text with the way', '[12,2]', 2, false],
    ["a list with the customer's way as text", '["2"]', 2, false],
    ['a text that is none', 'x', 2, true],
    ['a customer without a way', [2], undefined, true],
    ['customers without a way are closed out', '[null]', undefined, false],
  ])('%s', (_, closed, valoreFlags, open) => {
    // A customer without a way is compared as null, so `[2]` leaves them open and `[null]` shuts
    // them out.
    const config = { disabilitazioneAperturaTicketAnagrafica: closed };
    expect(canChangeDelivery(config, valoreFlags)).toBe(open);
  });
});

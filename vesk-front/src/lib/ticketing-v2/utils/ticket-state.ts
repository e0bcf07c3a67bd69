import { TicketInformations } from '../models/ticket-remote-data';

type Ticket = Pick<TicketInformations, 'isDraft' | 'isUpdatable'> | null;

/** What it says can only be read. */
export function isSent(ticket: Ticket): boolean {
  return ticket !== null && !ticket.isDraft;
}

/** It was sent and waits for something of the customer: papers and extra fields. */
export function isUpdatableStep(ticket: Ticket): boolean {
  return isSent(ticket) && Boolean(ticket?.isUpdatable);
}

/** There is something that can be written and sent. */
export function isOpen(ticket: Ticket): boolean {
  return !isSent(ticket) || isUpdatableStep(ticket);
}

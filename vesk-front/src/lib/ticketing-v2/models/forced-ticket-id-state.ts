import { Observable, defer, shareReplay, take, tap } from 'rxjs';

/** The id of a request that isn't stored yet: reserved when the first document needs it, and the same for all. */
export class ForcedTicketIdState {
  used = false;
  value?: number;

  /** A reservation that fails is made again for the next who asks. */
  readonly ticketId$: Observable<number> = defer(() => this.reservation).pipe(
    take(1),
    tap((ticketId) => {
      console.info('Forced ticket id', ticketId);
      this.value = ticketId;
      this.used = true;
    }),
    shareReplay(1),
  );

  constructor(private readonly reservation: Observable<number>) {}
}

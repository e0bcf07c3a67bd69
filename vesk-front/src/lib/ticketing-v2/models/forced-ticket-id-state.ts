import { Observable, defer, of, shareReplay, take, tap } from 'rxjs';

/** The id of a request that isn't stored yet: reserved when something first needs it, and the same from then on. */
export class ForcedTicketIdState {
  used = this.value !== undefined;

  /** A reservation that fails is made again for the next who asks. */
  readonly ticketId$: Observable<number> = defer(() => (this.value ? of(this.value) : this.reservation)).pipe(
    take(1),
    tap((ticketId) => {
      console.info('Forced ticket id', ticketId);
      this.value = ticketId;
      this.used = true;
    }),
    shareReplay(1),
  );

  constructor(
    private readonly reservation: Observable<number>,
    /** Reserved by an earlier page. */
    public value?: number,
  ) {}
}

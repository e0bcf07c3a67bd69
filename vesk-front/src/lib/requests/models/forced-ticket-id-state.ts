import { Observable, defer, of, share, take, tap } from 'rxjs';

/** The reserved id of a request that isn't stored yet. It is reserved at its first use and stays the same. */
export class ForcedTicketIdState {
  private readonly reserved$ = this.reservation.pipe(
    take(1),
    tap((ticketId) => {
      console.info('Forced ticket id', ticketId);
      this.value = ticketId;
    }),
    share(),
  );
  /** After a failed reservation, the next subscription tries again. */
  readonly ticketId$ = defer(() => (this.value ? of(this.value) : this.reserved$));

  constructor(
    private readonly reservation: Observable<number>,
    /** Known from the start if an earlier form has reserved it. */
    public value?: number,
  ) {}

  get used(): boolean {
    return this.value !== undefined;
  }
}

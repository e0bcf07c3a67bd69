import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, mergeMap, of, retry, take, tap, throwError } from 'rxjs';
import { isRefusal } from '@vesk-common/http/http-utils';
import { getJwt } from '@vesk-common/utils/store-keys';
import { FattureService } from './fatture.service';

interface PaymentReport {
  isPaid: boolean;
  rawData?: string | null;
  userId?: string;
}

const KEY = 'vesk-app-payment-reports';

/** Tells the server how payments ended. What it could not be told waits, also for the next start of the app. */
@Injectable({ providedIn: 'root' })
export class PaymentReportsService {
  private readonly fatture = inject(FattureService);
  private readonly jwt = inject(Store).selectSignal(getJwt);
  /** By transaction code: the last word on each is the one that counts. */
  private readonly unsent = readStored();

  constructor() {
    [...this.unsent.keys()].forEach((code) => this.sendLater(code));
  }

  /** Done after the first try; one that failed goes on by itself. */
  send(transactionCode: string, isPaid: boolean, rawData?: string | null): Observable<unknown> {
    this.unsent.set(transactionCode, { isPaid, rawData, userId: this.jwt()?.userId });
    this.store();
    return this.post(transactionCode).pipe(
      catchError(() => {
        this.sendLater(transactionCode);
        return of(null);
      }),
    );
  }

  private sendLater(transactionCode: string): void {
    this.fatture.reachable$
      .pipe(
        take(1),
        mergeMap(() => this.post(transactionCode)),
        retry(),
      )
      .subscribe(() => void this.fatture.tellChange());
  }

  private post(transactionCode: string): Observable<unknown> {
    const report = this.unsent.get(transactionCode);
    if (!report || report.userId !== this.jwt()?.userId) {
      return EMPTY;
    }
    return this.fatture.saveCheckoutClientResult(transactionCode, report.isPaid, report.rawData).pipe(
      // What the server refuses has reached it, unless it refused the session.
      catchError((failure) =>
        isRefusal(failure) && failure.status !== 401 ? of(null) : throwError(() => failure),
      ),
      tap(() => {
        this.unsent.delete(transactionCode);
        this.store();
      }),
    );
  }

  private store(): void {
    try {
      localStorage.setItem(KEY, JSON.stringify([...this.unsent]));
    } catch {
      // Storage that is full or switched off costs the report when the app ends, nothing now.
    }
  }
}

function readStored(): Map<string, PaymentReport> {
  try {
    return new Map(JSON.parse(localStorage.getItem(KEY) ?? '[]'));
  } catch {
    return new Map();
  }
}

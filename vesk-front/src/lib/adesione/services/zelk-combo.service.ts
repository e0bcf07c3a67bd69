import { Injectable, inject } from '@angular/core';
import { Observable, shareReplay } from 'rxjs';
import { HttpService } from '@vesk-common/http/http.service';

/** Lists that many fields need. Each one is loaded once, and again only after a failure. */
@Injectable({ providedIn: 'root' })
export class ZelkComboService {
  private readonly http = inject(HttpService);
  private readonly lists = new Map<string, Observable<unknown>>();

  get<T>(apiUrl: string): Observable<T> {
    const list = this.lists.get(apiUrl) ?? this.http.get(apiUrl).pipe(shareReplay(1));
    this.lists.set(apiUrl, list);
    return list as Observable<T>;
  }
}

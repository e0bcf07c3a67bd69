import { Observable, ReplaySubject } from 'rxjs';

/** Whether an address can be loaded as a picture. The loading starts at once. */
export function isReachable(url: string): Observable<boolean> {
  const outcome = new ReplaySubject<boolean>(1);
  const finish = (reachable: boolean) => {
    outcome.next(reachable);
    outcome.complete();
  };
  const image = new Image();
  image.onload = () => finish(true);
  image.onerror = () => finish(false);
  image.src = url;
  return outcome.asObservable();
}

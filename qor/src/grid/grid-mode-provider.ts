import { Observable } from 'rxjs';
import { QorGridMode } from './grid-settings';

/** Tells what stands inside a container how wide the container is. */
export abstract class QorGridModeProvider {
  /** Null until the container has been measured. */
  abstract readonly responsiveMode$: Observable<QorGridMode | null>;
}

import { Observable } from 'rxjs';
import { QorGridMode } from './grid-settings';

/** The width of the container around a component. */
export abstract class QorGridModeProvider {
  /** Null until the container has been measured. */
  abstract readonly responsiveMode$: Observable<QorGridMode | null>;
}

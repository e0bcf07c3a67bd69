import { Observable } from 'rxjs';
import { VyxMode } from './services/vyx-grid-settings.service';

/** Tells what stands inside a container how wide the container is. */
export abstract class VyxModeProvider {
  /** Null until the container has been measured. */
  abstract readonly responsiveMode$: Observable<VyxMode | null>;
}

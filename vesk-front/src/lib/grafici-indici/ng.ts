/*
 * Lists the container of the indexes as this feature's only widget.
 */
import { GraficiIndiciContainerComponent } from './components/container/grafici-indici-container.component';

export const widgets = [GraficiIndiciContainerComponent];

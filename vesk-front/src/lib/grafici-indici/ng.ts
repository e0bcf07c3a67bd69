import { GraficiIndiciContainerComponent } from './components/container/grafici-indici-container.component';

/** What pages that embed widgets get from here. */
export const widgets = [GraficiIndiciContainerComponent];

/*
 * The object that the loader in ng.ts resolves to.
 */
import { TolvamoComponent } from './tolvamo.component';

export const TolvamoModule = { components: [TolvamoComponent] };

/*
 * Gathers the list component and its item marker in one array.
 */
import { ZelmLinkedItemDef, ZelmLinkedItemsComponent } from './linked-items.component';

export const exportable = [ZelmLinkedItemDef, ZelmLinkedItemsComponent];

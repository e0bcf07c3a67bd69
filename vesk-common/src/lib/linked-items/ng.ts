import { ZelmLinkedItemDef, ZelmLinkedItemsComponent } from './linked-items.component';

export const declarations = [ZelmLinkedItemDef, ZelmLinkedItemsComponent];
export const exportable = declarations;

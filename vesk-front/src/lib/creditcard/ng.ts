/*
 * Gathers the list and the detail component of the cards in one array.
 */
import { CreditcardDetailComponent } from './components/creditcard-detail/creditcard-detail.component';
import { CreditcardListComponent } from './components/creditcard-list/creditcard-list.component';

export const widgets = [CreditcardListComponent, CreditcardDetailComponent];

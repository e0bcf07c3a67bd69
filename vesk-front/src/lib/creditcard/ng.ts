import { CreditcardDetailComponent } from './components/creditcard-detail/creditcard-detail.component';
import { CreditcardListComponent } from './components/creditcard-list/creditcard-list.component';

/** What pages that embed widgets get from here. */
export const widgets = [CreditcardListComponent, CreditcardDetailComponent];

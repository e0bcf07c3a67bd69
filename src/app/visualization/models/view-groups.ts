import { ViewGroup } from './view-config';

export const VIEW_GROUPS: ViewGroup[] = [
  {
    viewGroupId: 'home',
    label: 'Home',
    views: ['supplies-carousel', 'invoices-carousel', 'home-readings'],
  },
  { viewGroupId: 'profile', label: 'Profilo', views: ['account-detail', 'profile'] },
  {
    viewGroupId: 'readings-group',
    label: 'Autoletture',
    views: ['insert-reading-modal', 'readings-history'],
  },
  { viewGroupId: 'customer-care', label: 'Assistenza', views: ['new-generic-ticket', 'tickets-list'] },
  {
    viewGroupId: 'supply-detail',
    label: 'Dettaglio Fornitura',
    views: ['supply-consumptions', 'supply-detail'],
  },
  {
    viewGroupId: 'supply-detail-alt',
    label: 'Dettaglio Fornitura',
    views: ['supply-consumptions', 'supply-detail-alt'],
  },
];

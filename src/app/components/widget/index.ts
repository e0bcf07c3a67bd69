import type { WidgetLoader } from '../../visualization/entry-components';

const unbuilt = () => import('../../visualization/unbuilt-widgets');

/** The app's own widgets, by the name that views give them. */
export const widgets = {
  TestComponent: async () => (await import('./test/test.component')).TestComponent,
  ExternalComponent: async () => (await unbuilt()).ExternalComponent,
  HomeReadingComponent: async () => (await unbuilt()).HomeReadingComponent,
  ContractsListComponent: async () =>
    (await import('./contracts/contracts-list.component')).ContractsListComponent,
  ContractsCarouselComponent: async () =>
    (await import('./contracts/contracts-carousel.component')).ContractsCarouselComponent,
  ContractCardComponent: async () =>
    (await import('./contracts/contract-card.component')).ContractCardComponent,
  InvoiceCardComponent: async () => (await unbuilt()).InvoiceCardComponent,
  InvoicesCarouselComponent: async () => (await unbuilt()).InvoicesCarouselComponent,
  InvoicesListComponent: async () => (await unbuilt()).InvoicesListComponent,
  SupplyDetailComponent: async () => (await unbuilt()).SupplyDetailComponent,
  LocationsListComponent: async () => (await unbuilt()).LocationsListComponent,
  BanksListComponent: async () => (await unbuilt()).BanksListComponent,
  TicketsListComponent: async () => (await unbuilt()).TicketsListComponent,
  AddTicketPageComponent: async () => (await unbuilt()).AddTicketPageComponent,
  ProfileComponent: async () => (await unbuilt()).ProfileComponent,
  DocumentsListComponent: async () => (await unbuilt()).DocumentsListComponent,
} satisfies Record<string, WidgetLoader>;

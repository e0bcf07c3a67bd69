import type { Type } from '@angular/core';

export type WidgetLoader = () => Promise<Type<unknown>>;

/** Widgets of the app, by the name that views use. */
export const widgets = {
  TestComponent: async () => (await import('./test/test.component')).TestComponent,
  ExternalComponent: async () => (await import('./external/external.component')).ExternalComponent,
  HomeReadingComponent: async () =>
    (await import('./home-reading/home-reading.component')).HomeReadingComponent,
  ContractsListComponent: async () =>
    (await import('./contracts/contracts-list.component')).ContractsListComponent,
  ContractsCarouselComponent: async () =>
    (await import('./contracts/contracts-carousel.component')).ContractsCarouselComponent,
  ContractCardComponent: async () =>
    (await import('./contracts/contract-card.component')).ContractCardComponent,
  InvoiceCardComponent: async () => (await import('./invoices/invoice-card.component')).InvoiceCardComponent,
  InvoicesCarouselComponent: async () =>
    (await import('./invoices/invoices-carousel.component')).InvoicesCarouselComponent,
  InvoicesListComponent: async () =>
    (await import('./invoices/invoices-list.component')).InvoicesListComponent,
  SupplyDetailComponent: async () =>
    (await import('./supplies/supply-detail.component')).SupplyDetailComponent,
  LocationsListComponent: async () =>
    (await import('./locations/locations-list.component')).LocationsListComponent,
  BanksListComponent: async () => (await import('./banks/banks-list.component')).BanksListComponent,
  TicketsListComponent: async () => (await import('./tickets/tickets-list.component')).TicketsListComponent,
  AddTicketPageComponent: async () =>
    (await import('./tickets/add-ticket-page.component')).AddTicketPageComponent,
  ProfileComponent: async () => (await import('./profile/profile.component')).ProfileComponent,
  DocumentsListComponent: async () =>
    (await import('./documenti/documents-list.component')).DocumentsListComponent,
} satisfies Record<string, WidgetLoader>;

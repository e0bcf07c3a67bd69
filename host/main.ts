import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { LOCALE_ID } from '@angular/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS } from '@angular/material/form-field';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { HostPageComponent } from './host-page.component';

registerLocaleData(italian);
bootstrapApplication(HostPageComponent, {
  providers: [
    { provide: LOCALE_ID, useValue: 'it' },
    {
      provide: MAT_FORM_FIELD_DEFAULT_OPTIONS,
      useValue: { appearance: 'outline', subscriptSizing: 'dynamic' },
    },
    provideRouter([
      {
        path: 'modulo',
        loadComponent: () =>
          import('./form-example/form-example.component').then((m) => m.FormExampleComponent),
      },
      {
        path: 'grafici',
        loadComponent: () =>
          import('./chart-example/chart-example.component').then((m) => m.ChartExampleComponent),
      },
    ]),
  ],
}).catch((error) => console.error(error));

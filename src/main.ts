import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { platformBrowser } from '@angular/platform-browser';
import { AppModule } from './app/app.module';

registerLocaleData(italian);

platformBrowser()
  .bootstrapModule(AppModule)
  .catch((error) => console.error(error));

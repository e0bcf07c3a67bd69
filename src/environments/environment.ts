import { isDevMode } from '@angular/core';

export const environment = { production: !isDevMode() };

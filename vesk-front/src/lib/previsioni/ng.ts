import { Type } from '@angular/core';

export const widgets: readonly Type<unknown>[] = [];

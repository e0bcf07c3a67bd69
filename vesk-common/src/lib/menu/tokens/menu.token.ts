import { InjectionToken } from '@angular/core';
import { MenuItem } from '../models/menu-item';

/** Menu items of a host page. The app's own menus are built from its navigation tree. */
export const MENU_ITEMS = new InjectionToken<MenuItem[]>('veskMenuItems');

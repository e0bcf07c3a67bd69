import { InjectionToken } from '@angular/core';

export interface MenuItem {
  label: string;
  link: string;
  icon?: string;
}

/** Menu items of a host page. The app's own menus are built from its navigation tree. */
export const MENU_ITEMS = new InjectionToken<MenuItem[]>('veskMenuItems');

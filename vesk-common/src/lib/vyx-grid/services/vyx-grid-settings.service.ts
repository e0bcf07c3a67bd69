import { Injectable } from '@angular/core';

export type VyxMode = 'xs' | 'sm' | 'md' | 'lg';

export interface VyxBreakpoint {
  mode: VyxMode;
  /** The least width of a container that has the mode, in pixels. */
  minWidth: number;
}

/** The widths at which containers change how they lay out what they hold. Narrowest first. */
@Injectable({ providedIn: 'root' })
export class VyxGridSettings {
  readonly breakpoints: readonly VyxBreakpoint[] = [
    { mode: 'xs', minWidth: 0 },
    { mode: 'sm', minWidth: 480 },
    { mode: 'md', minWidth: 768 },
    { mode: 'lg', minWidth: 1024 },
  ];

  readonly breakpointsMap = Object.fromEntries(
    this.breakpoints.map((breakpoint) => [breakpoint.mode, breakpoint]),
  ) as Readonly<Record<VyxMode, VyxBreakpoint>>;
}

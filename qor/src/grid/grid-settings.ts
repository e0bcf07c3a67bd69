import { Injectable } from '@angular/core';

/** Narrowest first. */
export const GRID_MODES = ['xs', 'sm', 'md', 'lg'] as const;
export type QorGridMode = (typeof GRID_MODES)[number];

interface QorGridBreakpoint {
  mode: QorGridMode;
  /** The least width of a container that has the mode, in pixels. */
  minWidth: number;
}

/** The widths at which containers change their layout, narrowest first. */
@Injectable({ providedIn: 'root' })
export class QorGridSettings {
  readonly breakpoints: readonly QorGridBreakpoint[] = [
    { mode: 'xs', minWidth: 0 },
    { mode: 'sm', minWidth: 480 },
    { mode: 'md', minWidth: 768 },
    { mode: 'lg', minWidth: 1024 },
  ];

  readonly breakpointsMap = Object.fromEntries(
    this.breakpoints.map((breakpoint) => [breakpoint.mode, breakpoint]),
  ) as Readonly<Record<QorGridMode, QorGridBreakpoint>>;
}

import { Directive, ElementRef, afterNextRender, forwardRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BehaviorSubject } from 'rxjs';
import { letterScale } from '../text/letter-scale';
import { QorGridModeProvider } from './grid-mode-provider';
import { QorGridMode, QorGridSettings } from './grid-settings';
import { QorGridService } from './grid.service';

/**
 * Sets the CSS classes of the grid by the width of this container, not of the window. With larger letters it counts as
 * narrower.
 */
@Directive({
  selector: '[qorResponsiveContainer], [vyxContainer]',
  providers: [{ provide: QorGridModeProvider, useExisting: forwardRef(() => QorResponsiveContainer) }],
})
export class QorResponsiveContainer extends QorGridModeProvider {
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly settings = inject(QorGridSettings);
  private drawn = false;

  readonly mode$ = new BehaviorSubject<QorGridMode | null>(null);
  readonly responsiveMode$ = this.mode$;

  constructor() {
    super();
    // All containers measure before one of them changes its classes, so that the browser lays out the page once.
    afterNextRender({
      earlyRead: () => this.measure(),
      write: (width) => {
        this.drawn = true;
        this.follow(width);
      },
    });
    inject(QorGridService)
      .SizeChanged.pipe(takeUntilDestroyed())
      .subscribe(() => this.drawn && this.onResize());
  }

  onResize(): void {
    this.follow(this.measure());
  }

  /** The width in pixels, divided by the scale of the letters. Undefined while the container is hidden. */
  private measure(): number | undefined {
    const width = isHidden(this.host) ? undefined : measuredWidth(this.host);
    return width && width / letterScale();
  }

  private follow(width?: number): void {
    if (width === undefined) {
      return;
    }
    let mode: QorGridMode | null = null;
    for (const breakpoint of this.settings.breakpoints) {
      const reached = width >= breakpoint.minWidth;
      this.host.classList.toggle(`vyx-c-${breakpoint.mode}`, reached);
      mode = reached ? breakpoint.mode : mode;
    }
    this.mode$.next(mode);
  }
}

function isHidden(host: HTMLElement): boolean {
  if (host.offsetParent) {
    return false;
  }
  const { display, visibility } = getComputedStyle(host);
  return display === 'none' || visibility === 'hidden';
}

/** The width of the element, or of the nearest one around it that has any. Undefined outside the page. */
function measuredWidth(host: HTMLElement): number | undefined {
  for (let element: HTMLElement | null = host; element; element = element.parentElement) {
    if (element.clientWidth > 0) {
      return element.clientWidth;
    }
    if (element === element.ownerDocument.body) {
      console.error('vyxContainer: Cannot get size of element.', host);
      return 0;
    }
  }
  return undefined;
}

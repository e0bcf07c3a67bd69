import { ChangeDetectionStrategy, Component, DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { QorGridSettings } from '@qor/grid/grid-settings';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { mobileStyles } from './mobile-styles';

const STYLE_ID = 'fen-mobile-friendly';

/** Adds styles for small screens to the page while their feature module is on. It draws nothing itself. */
@Component({
  selector: 'zel-mobile-friendly',
  template: '',
  host: { '(window:resize)': 'measure()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileFriendlyComponent {
  private readonly document = inject(DOCUMENT);

  constructor() {
    const { md } = inject(QorGridSettings).breakpointsMap;
    const styles = mobileStyles(md.minWidth - 1, inject(APP_CONFIG).isMobileApp);
    const element = this.getOrCreateStyleElement();
    inject(ModuliService)
      .hasModulo(MODULES.smallScreenStyles)
      .pipe(takeUntilDestroyed())
      .subscribe((on) => (element.textContent = on ? styles : ''));
  }

  getOrCreateStyleElement(): HTMLElement {
    const existing = this.document.getElementById(STYLE_ID);
    if (existing) {
      return existing;
    }
    const element = this.document.createElement('style');
    element.id = STYLE_ID;
    return this.document.head.appendChild(element);
  }

  /** Sets `--vh` to 1 % of the visible height. The unit "vh" also counts the part behind the browser's bars. */
  protected measure(): void {
    this.document.documentElement.style.setProperty('--vh', `${window.innerHeight * 0.01}px`);
  }
}

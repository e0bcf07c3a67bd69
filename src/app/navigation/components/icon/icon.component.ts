/*
 * Maps an icon name to either an image or a ligature of an icon font, depending on the app's
 * `iconType` and the `explicitType` input. The image wins when there is one; otherwise the
 * template writes the font text.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';

const PICTURES: Partial<Record<string, string>> = {
  EE: 'icon-energy',
  E: 'icon-energy',
  GAS: 'icon-gas',
  G: 'icon-gas',
};
/**
 * The empty texts are deliberate entries: `??` keeps them, so these services show nothing instead
 * of their code as text.
 */
const GLYPHS: Partial<Record<string, string>> = {
  EE: 'lamp',
  E: 'lamp',
  GAS: 'gas_flame',
  G: 'gas_flame',
  SERV: '',
  S: '',
};

/** Shows a service as a picture, and other icons from a font. Its size is its `font-size`. */
@Component({
  selector: 'app-icon',
  template: `
    @if (svgIconSource(); as source) {
      <img [src]="source" alt="" />
    } @else {
      {{ displayIcon() }}
    }
  `,
  styleUrl: './icon.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'vesk-app-icon',
    'aria-hidden': 'true',
    translate: 'no',
    '[class.own-font]': 'isOwnGlyph()',
  },
})
export class VeskAppIconComponent {
  readonly icon = input<string | null>();
  readonly explicitType = input<'svg' | 'iconFont'>('svg');

  private readonly iconType = inject(APP_CONFIG).iconType;

  protected readonly svgIconSource = computed(() => {
    const picture = PICTURES[this.icon() ?? ''];
    // With both types set to "svg", "GAS" gives "/assets/icon-gas.svg". "menu" has no picture, so
    // the font draws it.
    return this.iconType === 'svg' && this.explicitType() === 'svg' && picture && `/assets/${picture}.svg`;
  });

  protected readonly displayIcon = computed(() => {
    const icon = this.icon() ?? '';
    // Names without an entry pass through unchanged. Without an `iconType`, text appears only if
    // the font is asked for explicitly.
    return this.iconType || this.explicitType() === 'iconFont' ? (GLYPHS[icon] ?? icon) : '';
  });

  /** True for icons that only the app's own font has. */
  protected readonly isOwnGlyph = computed(() => ['lamp', 'gas_flame'].includes(this.displayIcon()));
}

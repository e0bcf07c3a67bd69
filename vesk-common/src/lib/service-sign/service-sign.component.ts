/*
 * Shows a round, coloured icon for a service code, with an Italian name for screen readers. The
 * code is looked up in a fixed table, and one without an entry shows nothing.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/**
 * `glyph` is the icon's name in the Material font, `name` its accessible label, and `kind` the CSS
 * class that sets its colours, so a new kind needs a style of its own.
 */
const ELECTRICITY = { glyph: 'bolt', name: 'Energia elettrica', kind: 'electricity' };
const GAS = { glyph: 'local_fire_department', name: 'Gas', kind: 'gas' };
const SERVICES = { glyph: 'settings', name: 'Servizi', kind: 'services' };

/**
 * Several codes can share a sign: `G` and `GAS` give the same one. Keys match exactly, so `gas`
 * finds none; `Partial` makes the template handle that case.
 */
const SIGNS: Partial<Record<string, typeof GAS>> = {
  EE: ELECTRICITY,
  E: ELECTRICITY,
  GAS,
  G: GAS,
  S: SERVICES,
};

/** An icon for electricity, gas or other services. */
@Component({
  selector: 'zel-service-sign',
  imports: [MatIcon],
  template: `
    @if (sign(); as sign) {
      <mat-icon
        fontSet="material-icons-round"
        role="img"
        [class]="sign.kind"
        [attr.aria-hidden]="false"
        [attr.aria-label]="sign.name"
        >{{ sign.glyph }}</mat-icon
      >
    }
  `,
  styles: `
    mat-icon {
      display: block;
      width: 32px;
      height: 32px;
      border-radius: 50%;
      font-size: 20px;
      line-height: 32px;
      text-align: center;
    }

    .electricity {
      background: var(--app-electricity);
      color: var(--app-on-electricity);
    }

    .gas {
      background: var(--app-gas);
      color: var(--app-on-gas);
    }

    .services {
      background: var(--mat-sys-surface-variant);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceSignComponent {
  readonly code = input.required<string | null | undefined>();

  protected readonly sign = computed(() => SIGNS[this.code() ?? '']);
}

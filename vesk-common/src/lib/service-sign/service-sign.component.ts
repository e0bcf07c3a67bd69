import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

const ELECTRICITY = { glyph: 'bolt', name: 'Energia elettrica', kind: 'electricity' };
const GAS = { glyph: 'local_fire_department', name: 'Gas', kind: 'gas' };

const SIGNS: Partial<Record<string, typeof GAS>> = { EE: ELECTRICITY, E: ELECTRICITY, GAS, G: GAS };

/** Light or gas, as a sign in a row; nothing for other services. */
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

    // Beside the values of a narrow table's row, which stand below each other.
    :host-context(.vesk-dalo-table-one-column) mat-icon {
      position: absolute;
      inset-block-start: 12px;
      inset-inline-end: 16px;
    }

    .electricity {
      background: var(--app-electricity);
      color: var(--app-on-electricity);
    }

    .gas {
      background: var(--app-gas);
      color: var(--app-on-gas);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceSignComponent {
  readonly code = input.required<string | null | undefined>();

  protected readonly sign = computed(() => SIGNS[this.code() ?? '']);
}

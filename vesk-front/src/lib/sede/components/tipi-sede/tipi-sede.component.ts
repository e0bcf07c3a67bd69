import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The types of a site, each on its own line. */
@Component({
  selector: 'zel-tipi-sede',
  template: `
    @for (type of types(); track type; let isLast = $last) {
      <div>{{ type }}{{ isLast ? '' : ',' }}</div>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TipiSedeComponent {
  /** The names of the types, joined by ",". */
  readonly of = input.required<string | null | undefined>();

  protected readonly types = computed(() => this.of()?.split(',') ?? []);
}

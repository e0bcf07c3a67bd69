/*
 * Shows a section's title and a link to more, each only if its input has a value. The link's label
 * for screen readers adds the title to its text.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

/** The title of a section, with a link to the full list. */
@Component({
  selector: 'app-heading',
  imports: [RouterLink],
  template: `
    @if (title(); as title) {
      <h2>{{ title }}</h2>
    }
    @if (moreLink(); as link) {
      <a [routerLink]="link" [attr.aria-label]="moreText() + ': ' + title()">{{ moreText() }}</a>
    }
  `,
  styleUrl: './heading.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeadingComponent {
  readonly title = input<string>();
  /**
   * Null, false or an empty string hides the link.
   */
  readonly moreLink = input<string | false | null>();
  readonly isMale = input(false);

  /**
   * The Italian ending agrees with the gender of what the section lists; feminine is the default.
   */
  protected readonly moreText = computed(() => (this.isMale() ? 'Vedi tutti' : 'Vedi tutte'));
}

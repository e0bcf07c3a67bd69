/*
 * Shows a state code as an icon and a colour class beside a text that the parent projects. Kind
 * and code give a tone through `stateTone`; the tone is the host's class and also picks the glyph.
 * The text is no input, so its presence is read from the DOM at each content check.
 */
import {
  AfterContentChecked,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { MatIconModule } from '@angular/material/icon';
import { StateKind, stateTone } from './state-tone';

const GLYPHS = {
  negative: 'error',
  waiting: 'pending',
  positive: 'check_circle',
  neutral: 'remove_circle',
};

/** A state as an icon and a text in its colour; hidden without a text. `chip` adds a background. */
@Component({
  selector: 'zel-state-mark',
  imports: [MatIconModule],
  template: `
    <mat-icon class="mat-ligature-font" fontSet="material-icons-round" [fontIcon]="glyph()" />
    <span><ng-content /></span>
  `,
  styleUrl: './state-mark.component.scss',
  host: { '[class]': 'tone()', '[class.chip]': 'chip()', '[hidden]': '!hasText' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StateMarkComponent implements AfterContentChecked {
  readonly of = input.required<StateKind>();
  readonly code = input.required<number | string | null | undefined>();
  readonly chip = input(false, { transform: booleanAttribute });

  protected readonly tone = computed(() => stateTone(this.of(), this.code()));
  protected readonly glyph = computed(() => GLYPHS[this.tone()]);
  protected hasText = true;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Angular calls this before it updates the host bindings in the same pass, so `[hidden]` already
   * sees the new value.
   */
  ngAfterContentChecked(): void {
    // The last child is the span, so the icon does not count as text.
    this.hasText = Boolean(this.element.lastElementChild?.textContent.trim());
  }
}

/*
 * Checks through a host component that the mark's `hidden` property follows whether its projected
 * text is blank.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateMarkComponent } from './state-mark.component';

@Component({
  imports: [StateMarkComponent],
  template: `<zel-state-mark chip of="payment" [code]="0"> {{ state() }} </zel-state-mark>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class BillComponent {
  readonly state = signal<string | null>(null);
}

it('is hidden without a text', () => {
  const fixture = TestBed.createComponent(BillComponent);
  const mark = fixture.nativeElement.querySelector('zel-state-mark') as HTMLElement;
  // The one text stands between two blank states, so the mark has to appear and then disappear
  // again. Angular renders null as an empty string.
  for (const state of [null, 'Non pagata', '']) {
    fixture.componentInstance.state.set(state);
    fixture.detectChanges();
    expect(mark.hidden).toBe(!state);
  }
});

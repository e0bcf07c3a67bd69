/*
 * Drives a responsive container through a series of widths and records the modes that a component
 * inside it receives. The widths are faked on the elements, and each measurement is requested
 * through the grid service, as after a change of size.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { QorGridModeProvider } from './grid-mode-provider';
import { QorGridService } from './grid.service';
import { QorResponsiveContainer } from './responsive-container.directive';

@Component({ selector: 'zel-cell', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class CellComponent {
  readonly container = inject(QorGridModeProvider);
}

@Component({
  imports: [CellComponent, QorResponsiveContainer],
  template: `<section>
    <div qorResponsiveContainer><zel-cell /></div>
  </section>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ScreenComponent {}

/**
 * Shadows the inherited `clientWidth` with a property of the element itself. It must be
 * configurable, or the second call for the same element would throw.
 */
const widthOf = (element: Element, width: number) =>
  Object.defineProperty(element, 'clientWidth', { value: width, configurable: true });

it('marks a container by the widths that it reaches, and keeps its mode while it is hidden', () => {
  const fixture = TestBed.createComponent(ScreenComponent);
  const section: HTMLElement = fixture.nativeElement.querySelector('section');
  const host = section.firstElementChild as HTMLElement;
  const modes: unknown[] = [];
  widthOf(host, 479);
  // The first measurement happens after this rendering; until then the container ignores
  // `SizeChanged`.
  fixture.detectChanges();
  const cell = fixture.debugElement.query(({ name }) => name === 'zel-cell')
    .componentInstance as CellComponent;
  cell.container.responsiveMode$.subscribe((mode) => modes.push(mode));

  const measure = () => TestBed.inject(QorGridService).SizeChanged.next();
  for (const width of [480, 767, 768, 1023, 1024, 500]) {
    widthOf(host, width);
    measure();
  }
  // The first 'xs' comes from 479 and is replayed on subscribing. The widths lie on both sides of
  // each breakpoint: 767 is still 'sm', 768 is 'md'. `splice(0)` also empties the list for the
  // next steps.
  expect(modes.splice(0)).toEqual(['xs', 'sm', 'sm', 'md', 'md', 'lg', 'sm']);
  expect(host.className).toBe('vyx-c-xs vyx-c-sm');

  host.style.display = 'none';
  widthOf(host, 0);
  measure();
  expect(modes).toEqual([]);

  // The container has no width but isn't hidden itself, so the width of the element around it counts.
  host.style.display = '';
  widthOf(section, 800);
  measure();
  host.remove();
  measure();
  // Only the 800 of the section gives a mode. Once removed, the host has no parent to take a width
  // from, so nothing is emitted.
  expect(modes).toEqual(['md']);
});

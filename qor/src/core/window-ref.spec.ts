import { TestBed } from '@angular/core/testing';
import { WindowRef } from './window-ref';

it('gives the width at once, and again after each burst of resizing', () => {
  vi.useFakeTimers();
  const resize = (width: number) => {
    window.innerWidth = width;
    window.dispatchEvent(new Event('resize'));
  };
  const initial = window.innerWidth;
  const widths: number[] = [];
  TestBed.inject(WindowRef).width$.subscribe((width) => widths.push(width));

  resize(700);
  vi.advanceTimersByTime(290);
  resize(800);
  vi.advanceTimersByTime(310);
  resize(800);
  vi.advanceTimersByTime(310);
  expect(widths).toEqual([initial, 800, 800]);

  TestBed.resetTestingModule();
  resize(900);
  vi.advanceTimersByTime(310);
  expect(widths).toHaveLength(3);
  window.innerWidth = initial;
  vi.useRealTimers();
});

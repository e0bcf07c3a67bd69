/*
 * Checks which theme colour each series of a chart gets, and how an opacity is added to a colour.
 * The styles put into the page give each colour its own index as the blue part, so the expected
 * numbers can be read as indexes into the palette.
 */
import { TestBed } from '@angular/core/testing';
import { DataColorPaletteService, rgbToRgba } from './data-color-palette.service';

it('spreads the series of a chart over the theme’s colours', () => {
  const style = document.head.appendChild(document.createElement('style'));
  style.textContent = ['a', 'b', 'c']
    .flatMap((id, index) =>
      Array.from(
        { length: 7 },
        (_, color) => `.data-palette-${id}-${color} { color: rgb(${index}, 0, ${color}) }`,
      ),
    )
    .join('');
  // The service reads the colours once, when it is created, so the styles have to be in the page
  // by now.
  const palettes = TestBed.inject(DataColorPaletteService);
  const colorsOf = (id: string, count: number) =>
    Array.from(
      { length: count },
      (_, index) => /(\d+)\)/.exec(palettes.getSerieColor(id, count, index) ?? '')?.[1],
    );

  expect(palettes.getSerieColor('b', 2, 1)).toBe('rgb(1, 0, 6)');
  expect(colorsOf('a', 1)).toEqual(['0']);
  expect(colorsOf('a', 4)).toEqual(['0', '2', '4', '6']);
  expect(colorsOf('b', 5)).toEqual(['0', '1', '3', '5', '6']);
  expect(colorsOf('c', 2)).toEqual(['0', '1']);
  // Nine series on seven colours: the indexes 6, 7 and 8 modulo 7 give 6, 0 and 1.
  expect(colorsOf('a', 9).slice(6)).toEqual(['6', '0', '1']);
  expect(palettes.getSerieColor('x', 1, 0)).toBeNull();
  expect(document.querySelector('[class^="data-palette"]')).toBeNull();
  style.remove();
});

it.each([
  [0.6, 'rgba(66, 173, 196, 0.6)'],
  [0, 'rgba(66, 173, 196, 0)'],
  [1.5, 'rgba(66, 173, 196, 1)'],
])('adds the opacity %d to a colour', (opacity, color) => {
  expect(rgbToRgba('rgb(66, 173, 196)', opacity)).toBe(color);
});

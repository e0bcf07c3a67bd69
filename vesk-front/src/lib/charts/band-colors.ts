import { DataColorPaletteService } from './services/data-color-palette.service';

type Place = [palette: 'a' | 'b', count: number, index: number];

const PLACES: Partial<Record<string, Place>> = {
  F0: ['a', 4, 0],
  F1: ['a', 4, 1],
  F2: ['a', 4, 2],
  F3: ['a', 4, 3],
  Peak: ['b', 2, 0],
  'Off Peak': ['b', 2, 1],
};

/**
 * A time band has the same colours in all charts. One with another name takes those between, by its index among the
 * bands that are drawn with it.
 */
export function bandColors(palettes: DataColorPaletteService, band: string, index = 0) {
  const [palette, count, place] = PLACES[band] ?? ['a', 7, (2 * index + 1) % 7];
  const other = palette === 'a' ? 'b' : 'a';
  return {
    active: palettes.getSerieColor(palette, count, place) ?? undefined,
    reactive: palettes.getSerieColor(other, count, count - 1 - place) ?? undefined,
  };
}

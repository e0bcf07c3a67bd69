import { DataColorPaletteService } from './services/data-color-palette.service';

type SeriesColor = [palette: 'a' | 'b', count: number, index: number];

const BAND_COLORS: Partial<Record<string, SeriesColor>> = {
  F0: ['a', 4, 0],
  F1: ['a', 4, 1],
  F2: ['a', 4, 2],
  F3: ['a', 4, 3],
  Peak: ['b', 2, 0],
  'Off Peak': ['b', 2, 1],
};

/** The time bands above have the same colours in all charts. Other bands get theirs by their `index` in the chart. */
export function bandColors(palettes: DataColorPaletteService, band: string, index = 0) {
  const [palette, count, colorIndex] = BAND_COLORS[band] ?? ['a', 7, (2 * index + 1) % 7];
  const other = palette === 'a' ? 'b' : 'a';
  return {
    active: palettes.getSerieColor(palette, count, colorIndex) ?? undefined,
    reactive: palettes.getSerieColor(other, count, count - 1 - colorIndex) ?? undefined,
  };
}

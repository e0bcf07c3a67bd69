import { DOCUMENT, Injectable, inject } from '@angular/core';

const SIZES = { a: 7, b: 7, c: 2 };

/** By palette size and number of series: the indexes of the colours that differ most. */
const COLOR_INDEXES: Partial<Record<number, number[][]>> = {
  2: [[0], [0, 1]],
  7: [[0], [0, 6], [0, 3, 6], [0, 2, 4, 6], [0, 1, 3, 5, 6], [0, 1, 2, 4, 5, 6], [0, 1, 2, 3, 4, 5, 6]],
};

/** The colours of all charts, read from the theme's classes such as `data-palette-a-0`. */
@Injectable({ providedIn: 'root' })
export class DataColorPaletteService {
  /** Colours such as "rgb(53, 96, 127)". */
  readonly colors = readPalettes(inject(DOCUMENT));

  /** The colour of one series of a chart. A chart with more series than colours repeats the palette. */
  getSerieColor(paletteId: string, seriesCount: number, serieIdx: number): string | null {
    const palette = this.colors[paletteId];
    if (!palette) {
      return null;
    }
    const colorIndex =
      COLOR_INDEXES[palette.length]?.[seriesCount - 1]?.[serieIdx] ?? serieIdx % palette.length;
    return palette[colorIndex];
  }
}

function readPalettes(document: Document): Record<string, string[] | undefined> {
  const sample = document.body.appendChild(document.createElement('span'));
  const palettes = Object.entries(SIZES).map(([id, size]) => [
    id,
    Array.from({ length: size }, (_, index) => {
      sample.className = `data-palette-${id}-${index}`;
      return document.defaultView?.getComputedStyle(sample).color ?? '';
    }),
  ]);
  sample.remove();
  return Object.fromEntries(palettes);
}

/** Adds an opacity from 0 (invisible) to 1 (opaque). */
export function rgbToRgba(color: string, opacity: number): string {
  return color.replace('rgb', 'rgba').replace(')', `, ${Math.min(1, opacity)})`);
}

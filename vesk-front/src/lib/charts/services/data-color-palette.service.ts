import { DOCUMENT, Injectable, inject } from '@angular/core';

const SIZES = { a: 7, b: 7, c: 2 };

/** Which colours so many series take, so that they differ as much as the palette lets them. */
const PLACES: Partial<Record<number, number[][]>> = {
  2: [[0], [0, 1]],
  7: [[0], [0, 6], [0, 3, 6], [0, 2, 4, 6], [0, 1, 3, 5, 6], [0, 1, 2, 4, 5, 6], [0, 1, 2, 3, 4, 5, 6]],
};

/** The colours of all charts. They belong to the theme, whose classes `data-palette-a-0` and so on hold them. */
@Injectable({ providedIn: 'root' })
export class DataColorPaletteService {
  /** As the browser writes them: rgb(53, 96, 127). */
  readonly colors = readPalettes(inject(DOCUMENT));

  /** Of one series among those of a chart. More series than colours begin the palette anew. */
  getSerieColor(paletteId: string, seriesCount: number, serieIdx: number): string | null {
    const palette = this.colors[paletteId];
    if (!palette) {
      return null;
    }
    const place = PLACES[palette.length]?.[seriesCount - 1]?.[serieIdx] ?? serieIdx % palette.length;
    return palette[place];
  }
}

function readPalettes(document: Document): Record<string, string[] | undefined> {
  const sample = document.body.appendChild(document.createElement('span'));
  const palettes = Object.entries(SIZES).map(([id, size]) => [
    id,
    Array.from({ length: size }, (_, place) => {
      sample.className = `data-palette-${id}-${place}`;
      return document.defaultView?.getComputedStyle(sample).color ?? '';
    }),
  ]);
  sample.remove();
  return Object.fromEntries(palettes);
}

/** The same colour, seen through: 0 can't be seen, 1 hides what is behind it. */
export function rgbToRgba(color: string, opacity: number): string {
  return color.replace('rgb', 'rgba').replace(')', `, ${Math.min(1, opacity)})`);
}

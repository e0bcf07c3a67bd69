import { GRID_MODES } from '../grid/grid-settings';

/**
 * A cell of a row: the name of a control, or its path in the group. The sizes are its columns of twelve, from the
 * narrowest form to the widest; 0 hides it. Without sizes it takes the whole row. The offsets are free columns before
 * it.
 */
export type CellSpec =
  string | readonly [path: string | readonly string[], sizes?: ColumnCounts, offsets?: ColumnCounts];
type ColumnCounts = readonly (number | string | null | undefined)[];

export interface SectionSpec {
  title?: string;
  subtitle?: string;
  rows: readonly (readonly CellSpec[])[];
}

/** Where each control of a group is drawn. */
export interface GroupLayout {
  sections: readonly LayoutSection[];
}

export interface LayoutSection extends Pick<SectionSpec, 'title' | 'subtitle'> {
  /** A folding panel, a card under its heading, or the rows alone. */
  look: 'panel' | 'card' | 'plain';
  startsClosed?: boolean;
  rows: readonly (readonly LayoutCell[])[];
}

export interface LayoutCell {
  path: string;
  classes: string;
}

/** One control below the other. */
export function qorRenderStackedGroup(names: readonly string[]): GroupLayout {
  return qorRenderResponsiveGroup({ rows: names.map((name) => [name]) });
}

export function qorRenderResponsiveGroup({ rows }: Pick<SectionSpec, 'rows'>): GroupLayout {
  return { sections: [toSection('plain', { rows })] };
}

/** "multiple" gives panels that open and close independently, "static" gives cards. */
export function qorRenderResponsiveGroupWithSections({
  accordionMode = 'multiple',
  sections,
}: {
  accordionMode?: 'multiple' | 'static';
  sections: readonly SectionSpec[];
}): GroupLayout {
  const look = accordionMode === 'static' ? 'card' : 'panel';
  return { sections: sections.map((section) => toSection(look, section)) };
}

/** The classes of the responsive grid: `[12, 6]` is a whole row on a phone and half a row on wider screens. */
export function cellClasses(sizes: ColumnCounts = [12], offsets: ColumnCounts = []): string {
  const named = (counts: ColumnCounts, name: (mode: string, count: number) => string) =>
    counts.slice(0, GRID_MODES.length).map((count, index) => name(GRID_MODES[index], Number(count ?? 0)));
  return [
    ...named(sizes, (mode, count) => `vyx-${mode}-${count || 'ho'}`),
    ...named(offsets, (mode, count) => `vyx-${mode}-offset-${count}`),
  ].join(' ');
}

function toSection(look: LayoutSection['look'], { title, subtitle, rows }: SectionSpec): LayoutSection {
  return { look, title, subtitle, rows: rows.map((row) => row.map(toCell)) };
}

function toCell(cell: CellSpec): LayoutCell {
  const [path, sizes, offsets] = typeof cell === 'string' ? [cell] : cell;
  return { path: typeof path === 'string' ? path : path.join('.'), classes: cellClasses(sizes, offsets) };
}

import type { Axis, AxisTickPositionsArray, Options } from 'highcharts';

const SMALL = '0.8125rem';
const TEXT = { color: 'var(--mat-sys-on-surface)' };
const QUIET = { color: 'var(--mat-sys-on-surface-variant)', fontSize: SMALL };
const HAIRLINE = 'var(--mat-sys-surface-variant)';
const CATEGORY_WIDTH = 100;

/** How charts look where their own options say nothing else. */
export const CHART_LOOK: Options = {
  accessibility: { enabled: false },
  chart: { backgroundColor: 'transparent' },
  title: { align: 'left', style: { ...TEXT, fontSize: '1rem', fontWeight: '600' } },
  xAxis: {
    lineWidth: 0,
    tickLength: 0,
    labels: { rotation: 0, style: { ...QUIET, whiteSpace: 'nowrap', textOverflow: 'none' } },
    tickPositioner: readableCategories,
  },
  yAxis: { gridLineColor: HAIRLINE, labels: { style: QUIET } },
  legend: {
    itemMarginTop: 6,
    itemMarginBottom: 6,
    itemStyle: { ...TEXT, fontSize: SMALL, fontWeight: '400' },
  },
  plotOptions: {
    column: { maxPointWidth: 48, borderRadius: 6, borderWidth: 2, borderColor: 'var(--mat-sys-surface)' },
  },
};

/** Leaves out names of categories rather than turning or cutting them. Other axes keep the kit's marks. */
function readableCategories(this: Axis): AxisTickPositionsArray | undefined {
  const { categories, len } = this as Axis & { len: number };
  if (!categories) {
    return undefined;
  }
  const step = Math.max(1, Math.ceil((categories.length * CATEGORY_WIDTH) / len));
  return categories.map((_, index) => index).filter((index) => index % step === 0) as AxisTickPositionsArray;
}

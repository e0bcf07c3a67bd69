/** Names what the charting kit leaves unnamed for those who can't see the chart. */
export function nameParts(chart: HTMLElement, title?: string): void {
  const names = {
    '.highcharts-root': title || 'Grafico',
    'select.highcharts-range-selector': 'Periodo',
    'input[name="min"]': 'Dal',
    'input[name="max"]': 'Al',
  };
  for (const [part, name] of Object.entries(names)) {
    chart.querySelector(part)?.setAttribute('aria-label', name);
  }
}

import { HourlySlots } from '../../models/misure';
import { hourlyPoints } from './hours';
import { parseBoxDate, stripPoints } from './misure-chart-options';

const HOUR = 3_600_000;
const hours = (last: number | null): HourlySlots => [...Array.from({ length: 24 }, (_, hour) => hour), last];
const read = ({ slots }: { slots: HourlySlots }) => slots;

afterEach(() => vi.unstubAllEnvs());

it('each hour is a point, also the 25th in autumn, and null if it was not measured', () => {
  const [october, november] = [new Date(2024, 9, 27), new Date(2024, 10, 2)];
  const days = [
    { day: october, slots: hours(24) },
    { day: november, slots: hours(null) },
    { day: new Date(2024, 10, 3), slots: null },
  ];
  const points = hourlyPoints(days, read);
  expect(points).toHaveLength(25 + 24 + 24);
  expect([points[24], points[25], points[49][1]]).toEqual([
    [october.getTime() + 24 * HOUR, 24],
    [november.getTime(), 0],
    null,
  ]);
  expect(hourlyPoints(days.slice(2), read)).toEqual([]);
});

it('equal days have equal values in the navigator, also when the clocks change', () => {
  vi.stubEnv('TZ', 'Europe/Rome');
  const days = Array.from({ length: 125 }, (_, day) => new Date(2024, 0, day + 1)).flatMap((day) =>
    Array.from({ length: 24 }, (_, hour) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour)),
  );
  const strip = stripPoints(days.map((time) => [time.getTime(), time.getHours() < 12 ? 1 : 5]));
  expect(strip).toHaveLength(250);
  expect(new Set(strip.map(([time, value]) => `${new Date(time).getHours()}: ${value}`))).toEqual(
    new Set(['0: 1', '12: 5']),
  );
});

it.each([
  ['05/03/2024 14:00:00', '2024-03-05T14:00'],
  ['31/02/2024 14:00:00', 'no date'],
  ['05/03/2024', '2024-03-05T00:00'],
  [' 5/3/24 9:30 ', '2024-03-05T09:30'],
  ['05/03/2024 25:00:00', 'no date'],
  ['domani', 'no date'],
])('reads "%s" in a date box of the range selector', (text, expected) => {
  expect(parseBoxDate(text)).toBe(new Date(expected).getTime());
});

import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { BehaviorSubject, Subject, map, of } from 'rxjs';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorListItem } from '@qor/select/list-item';
import { controlValueObservable, hiddenIfGroupValue } from '../for-other-programs/control-values';
import { QorFormsService } from './forms.service';
import { qorRenderData, qorRenderInput, qorRenderSelect } from '../for-other-programs/renderers';

const renderer = qorRenderInput();

describe('the forms of first-generation requests', () => {
  const forms = () => TestBed.inject(QorFormsService);
  const hidden = hiddenIfGroupValue(({ kind }: { kind?: string }) => kind !== 'new', ['kind']);

  it('lay out their controls by the classes of the grid', () => {
    const { layout } = forms().createFormGroup({
      controls: { a: { renderer }, b: { renderer }, c: { renderer } },
      layout: [
        { title: 'Banca', expandable: true, rows: [['a', { name: 'b', size: [0, 6, 6, 4, 3] }]] },
        { rows: [[{ name: 'c', size: [], fieldClass: 'wide' }]] },
      ],
    });
    expect(layout?.sections).toMatchObject([
      {
        title: 'Banca',
        startsClosed: true,
        rows: [
          [
            { path: 'a', classes: 'vyx-xs-12' },
            { path: 'b', classes: 'vyx-xs-ho vyx-sm-6 vyx-md-6 vyx-lg-4' },
          ],
        ],
      },
      { startsClosed: false, rows: [[{ path: 'c', classes: 'wide' }]] },
    ]);
    const broken = { controls: {}, layout: [{ rows: [['iban']] }] };
    expect(() => forms().createFormGroup(broken)).toThrow('"iban"');
  });

  it('enable and disable all controls, whatever their rules say, until the stream gives null', () => {
    const enabled = new BehaviorSubject<boolean | null>(null);
    const { controls } = forms().createFormGroup(
      {
        controls: {
          kind: { renderer, value: 'old' },
          iban: { renderer, hidden },
          holder: { renderer, hidden, disabled: () => of(false) },
          unseen: { renderer, hidden },
        },
        layout: [{ rows: [['kind', 'iban', 'holder']] }],
      },
      enabled,
    );
    const open = () => Object.keys(controls).filter((name) => controls[name].enabled);
    expect(open()).toEqual(['kind', 'holder', 'unseen']);
    enabled.next(false);
    expect(open()).toEqual(['unseen']);
    enabled.next(true);
    expect(open()).toEqual(['kind', 'iban', 'holder', 'unseen']);
    expect(controls['iban'].hidden()).toBe(true);
  });

  it('drop a choice that the new list lacks', () => {
    const lists = new Subject<QorListItem[]>();
    const { controls } = forms().createFormGroup({
      controls: { town: { value: 5, renderer: qorRenderSelect({ optionsFactory: () => lists }) } },
      layout: [{ rows: [['town']] }],
    });
    lists.next([5, 6].map((value) => ({ value, label: '' })));
    expect(controls['town'].value).toBe(5);
    lists.next([]);
    expect(controls['town'].value).toBeNull();
  });
});

it('a date field asks once for its range, and never whether it offers an empty day', async () => {
  const range = vi.fn(() => ({ minDate: new Date(2026, 0, 1) }));
  const filterFn = vi.fn((day: Date) => day.getDay() !== 0);
  const day = TestBed.inject(QorFormsService).createFormControl({
    renderer: qorRenderData({ range, filterFn }),
  });
  const fixture = TestBed.createComponent(QorControlRenderer);
  fixture.componentRef.setInput('fieldControl', day);
  await fixture.whenStable();
  expect(range).toHaveBeenCalledExactlyOnceWith(day);
  day.setValue(new Date(2025, 11, 28));
  expect(Object.keys(day.errors!)).toEqual(['matDatepickerMin', 'matDatepickerFilter']);
});

it('a value followed by some of its keys starts with them and leaves out other changes', () => {
  const group = new FormGroup({ a: new FormControl<number | null>(null), b: new FormControl(1) });
  const seen: unknown[] = [];
  const until = new Subject<void>();
  controlValueObservable(group, { partial: ['b'] }, until)
    .pipe(map(({ b }) => b))
    .subscribe((b) => seen.push(b));
  group.patchValue({ a: 2 });
  group.patchValue({ b: 3 });
  until.next();
  group.patchValue({ b: 4 });
  expect(seen).toEqual([1, 3]);
});

import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, tap } from 'rxjs';
import { QOR_FORM_CONTROL } from '@qor/forms/control-renderer';
import { QorFormControl } from '@qor/forms/form-control';
import { createTableConfig } from '../table';
import { tableSource } from '../table/models/table-source-config';
import { VeskCommonModule } from '../vesk-common.module';
import { VyxGridService } from '../vyx-grid/services/vyx-grid.service';
import { qorRenderInput } from './renderers';

const inDetail = { xsmallView: 2, smallView: 2, mediumView: 1, largeView: 1 };
const source = tableSource({
  tableId: '[test] bills',
  groups: [{ groupId: 'bill', label: 'Bolletta', columns: { state: { label: 'Stato' } } }],
  actions: { pay: { prop: 'number', label: 'Paga' } },
});
const iban = new QorFormControl<string | null>('IT60', 'IBAN', qorRenderInput());

/** A page of another program, which uses these elements by their selectors. */
@Component({
  imports: [AsyncPipe, VeskCommonModule],
  providers: [{ provide: QOR_FORM_CONTROL, useValue: iban }],
  template: `
    <qor-forms-support />
    <vesk-dalo-table
      #detail="veskRowDetail"
      [autoColumns]="config.columns"
      [dataSet]="[]"
      [displayColumns]="config.displayedColumns"
      [veskRowDetail]="config.rowDetail"
    >
      <button veskTableAction type="button">Esporta</button>
    </vesk-dalo-table>
    @if (detail.contexts$ | async; as contexts) {
      @for (column of contexts.cols; track column.id) {
        <dt>{{ column.label }}</dt>
      }
      @for (column of contexts.sideCols; track column.id) {
        <a>{{ column.label }}</a>
      }
    }
    <div [qorDisabeldControl]="isOpen$ | async"></div>
    <qor-fr-input />
    <qor-readonly-field />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  readonly config = createTableConfig(source, {
    columns: [{ fieldRef: 'state', ...inDetail }],
    actions: [{ actionRef: 'pay', ...inDetail }],
  });
  readonly isOpen$ = isOpen.pipe(tap((open) => (open ? iban.enable() : iban.disable())));
}

const isOpen = new BehaviorSubject(true);

it('a page can use the elements that the library module exports', async () => {
  const width = vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(390);
  const fixture = TestBed.createComponent(PageComponent);
  const page: HTMLElement = fixture.nativeElement;
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((element) => element.textContent.trim());
  await fixture.whenStable();

  expect(page.querySelector('qor-forms-support[hidden] mat-form-field')).not.toBeNull();
  expect(texts('.vesk-dalo-table-actions')).toEqual(['Esporta']);
  expect([texts('dt'), texts('a')]).toEqual([['Stato'], ['Paga']]);
  width.mockReturnValue(1100);
  TestBed.inject(VyxGridService).SizeChanged.next();
  await fixture.whenStable();
  expect([texts('dt'), texts('a')]).toEqual([[], []]);

  const input = page.querySelector<HTMLInputElement>('qor-fr-input input')!;
  input.value = 'IT61';
  input.dispatchEvent(new Event('input'));
  isOpen.next(false);
  await fixture.whenStable();
  expect([texts('qor-readonly-field span'), input.disabled]).toEqual([['IT61'], true]);
  fixture.destroy();
  expect(isOpen.observed).toBe(false);
  vi.restoreAllMocks();
});

// eslint-disable-next-line no-restricted-syntax -- embedding pages inject them
import { CurrencyPipe, DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { VeskCommonModule } from '@vesk-common/vesk-common.module';
import { VeskFrontModule } from './vesk-front.module';

const IN_ROW = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };

/**
 * The page imports the module without `forRoot()`, as a template's owner does, and the services
 * come from the test bed. Each element used here must be exported by one of the two imported
 * modules to become a component.
 */
@Component({
  imports: [VeskCommonModule, VeskFrontModule],
  template: `
    <mat-paginator [length]="23" [pageSize]="10" />
    <input [matDatepicker]="calendar" [value]="day" />
    <mat-datepicker #calendar />
    <p>{{ texts }}</p>
    <vesk-dalo-table hidePageSize [dataSet]="[]" />
    <zel-previsioni-curve-table [isLoading]="true" [misureCurve$]="null" [tableConfig]="table" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  protected readonly table = { columns: [{ fieldRef: 'pod', ...IN_ROW }] };
  /**
   * Months count from 0, so 2 is March, and the tests expect `05/03/2024` and `5 marzo`.
   */
  protected readonly day = new Date(2024, 2, 5);
  /**
   * `inject` works in a field initialiser. `day` must stay above this field, which reads it.
   */
  protected readonly texts = [
    inject(DatePipe).transform(this.day, 'd MMMM'),
    inject(CurrencyPipe).transform(12.5, 'EUR'),
  ].join(', ');
}

it('gives embedding pages an Italian paginator, and Italian dates and amounts', async () => {
  new SessionTestBed({ imports: [VeskFrontModule.forRoot()] });
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // The first page of 10 out of 23 items.
  expect(page.querySelector('mat-paginator')?.textContent).toContain('1 - 10 di 23');
  expect(page.querySelector('input')?.value).toBe('05/03/2024');
  expect(page.querySelector('zel-previsioni-curve-table zel-load-state.is-loading')).not.toBeNull();
  // The amount has a decimal comma, two decimals and a no-break space before the euro sign. A
  // normal space wouldn't match.
  expect(page.querySelector('p')?.textContent).toBe('5 marzo, 12,50\u00a0€');
});

/*
 * Renders a small screen in which two faded elements and a loader share a parent, and checks them
 * together as the loading state and the progress change. The signals of the screen drive all
 * three, and `whenStable` lets each change reach the page before it is read.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BaseLoaderComponent } from './components/base-loader/base-loader.component';
import { IsLoadingDirective } from './directives/is-loading.directive';

@Component({
  imports: [BaseLoaderComponent, IsLoadingDirective],
  template: `
    <section>
      <p [zelIsLoading]="loading()" loadingOpacity="0.3">Contenuto</p>
      <table [zelIsLoading]="loading()"></table>
      <zel-loader [isLoading]="loading()" [progessPerc]="progress()" message="Attendi" />
    </section>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ScreenComponent {
  readonly loading = signal<boolean | undefined>(undefined);
  readonly progress = signal<number | undefined>(undefined);
}

// The paragraph fades to 0.3 and can still be used, while the table has the default opacity 0 and
// so becomes inert. The parent must be positioned for the loader to cover it.
it('fades the content and covers it with bars, or with the progress of a job', async () => {
  const fixture = TestBed.createComponent(ScreenComponent);
  const { loading, progress } = fixture.componentInstance;
  const page: HTMLElement = fixture.nativeElement;
  const content = page.querySelector('p') as HTMLElement;
  const table = page.querySelector('table') as HTMLElement;
  const loader = page.querySelector('zel-loader') as HTMLElement;
  await fixture.whenStable();
  expect(page.querySelector('section')?.style.position).toBe('relative');
  expect([content.style.opacity, loader.hidden]).toEqual(['1', true]);

  loading.set(true);
  await fixture.whenStable();
  expect([content.style.opacity, loader.hidden]).toEqual(['0.3', false]);
  expect([content.inert, table.inert]).toEqual([false, true]);

  const seen: (string | null | undefined)[] = [];
  for (const value of [undefined, 0, 50, 100]) {
    progress.set(value);
    await fixture.whenStable();
    // Exactly one of the two is drawn at a time: the bars or the progress bar.
    expect(!loader.querySelector('zel-loading-bars')).toBe(!!loader.querySelector('mat-progress-bar'));
    seen.push(loader.querySelector('mat-progress-bar')?.getAttribute('aria-valuenow'));
  }
  // Undefined means that there was no progress bar: only 50 draws one, while 0 and 100 show the
  // bars, like a job without progress.
  expect(seen).toEqual([undefined, undefined, '50', undefined]);
});

/*
 * Puts the component in a small form and plays the server through two subjects, so the test
 * decides when each record list arrives. It checks that a late answer for an earlier value is
 * ignored.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Subject } from 'rxjs';
import { LinkedItemsConfig, ZelmLinkedItemDef, ZelmLinkedItemsComponent } from './linked-items.component';

@Component({
  imports: [ReactiveFormsModule, ZelmLinkedItemDef, ZelmLinkedItemsComponent],
  template: `
    <zelm-linked-items [config]="config" [formControl]="ids">
      <span *zelmLinkedItemDef="let site">{{ site }}</span>
    </zelm-linked-items>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RequestComponent {
  readonly ids = new FormControl<number[] | null>([]);
  readonly sites: Record<string, Subject<string[]>> = { 3: new Subject(), 7: new Subject() };
  readonly config: LinkedItemsConfig<number[], string> = {
    // Only the first id counts. The initial empty array has none, so it gets a stream that never
    // emits.
    itemsFactory: (ids) => this.sites[ids[0]] ?? new Subject(),
    emptyState: { noItemsLabel: '' },
  };
}

it('shows only the records of the latest value, and a text without a value', async () => {
  const fixture = TestBed.createComponent(RequestComponent);
  const { ids, sites } = fixture.componentInstance;
  const shown = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).textContent?.trim();
  };
  expect(await shown()).toBe('NESSUN ELEMENTO SELEZIONATO');

  ids.setValue([3]);
  sites[3].next(['Via Roma']);
  expect(await shown()).toBe('Via Roma');
  ids.setValue([7]);
  // Site 3 answers after the value has moved to 7. Its subscription has ended, so "Via Roma" stays
  // until site 7 answers.
  sites[3].next(['Via Milano']);
  expect(await shown()).toBe('Via Roma');
  sites[7].next([]);
  expect(await shown()).toBe('');

  ids.setValue(null);
  sites[7].next(['Via Torino']);
  expect(await shown()).toBe('NESSUN ELEMENTO SELEZIONATO');
});

import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Subject } from 'rxjs';
import { StickersSelection } from '../tags/stickers-selection';
import { StickersBitmaskConfig, StickersBitmasksComponent } from './stickers-bitmask.component';

const config: StickersBitmaskConfig = {
  objectTypes: [
    { objectTypeCode: 1, entity: 'Anagrafica' },
    { objectTypeCode: 2, entity: 'Sede', parentObjectTypeCode: 1 },
  ],
  stickerTypes: [
    { objectTypeCode: 2, sticker: 'Estero', bitFlagHex: '00000004' },
    { objectTypeCode: 1, sticker: 'VIP', bitFlagHex: '0000000a' },
    { objectTypeCode: 1, sticker: 'Nuovo', bitFlagHex: '00000001' },
    { objectTypeCode: 3, sticker: 'Altro', bitFlagHex: '00000010' },
  ],
  existingStickersBitmasks: ['1|0', 'A|0', '0|0'],
};

@Component({
  imports: [ReactiveFormsModule, StickersBitmasksComponent],
  template: `
    <stickers-bitmasks
      [config$]="config$"
      [objectTypeCode]="2"
      [formControl]="tags"
      (loaded)="loaded = loaded + 1"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PrivilegeComponent {
  readonly config$ = new Subject<StickersBitmaskConfig>();
  readonly tags = new FormControl<StickersSelection>({ stickersIncluded: ['00000001'] });
  loaded = 0;
}

async function picker() {
  const fixture = TestBed.createComponent(PrivilegeComponent);
  const host = fixture.componentInstance;
  const element: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  expect([element.textContent, host.loaded]).toEqual(['', 0]);
  host.config$.next(config);
  await fixture.whenStable();
  host.config$.next({ ...config, stickerTypes: [] });
  expect(host.loaded).toBe(1);

  const fields = () => [...element.querySelectorAll<HTMLElement>('button')];
  const options = () => [...document.querySelectorAll<HTMLElement>('mat-option')];
  return {
    ...host,
    fields,
    options,
    errors: () => [...element.querySelectorAll('p')].map(({ textContent }) => textContent),
    open: async (index: number) => {
      document.querySelector<HTMLElement>('.cdk-overlay-backdrop')?.click();
      fields()[index].click();
      await fixture.whenStable();
    },
    pick: async (...labels: string[]) => {
      for (const label of labels) {
        options()
          .find(({ textContent }) => textContent.includes(label))
          ?.click();
        await fixture.whenStable();
      }
    },
    stable: () => fixture.whenStable(),
  };
}

it('offers the tags of the object and of its parents, and says which pairs are refused', async () => {
  const { errors, open, options, pick, tags } = await picker();
  expect([errors(), tags.errors]).toEqual([[], null]);
  await open(0);
  expect(options().map(({ textContent }) => textContent.trim())).toEqual([
    '"Anagrafica: Nuovo"',
    '"Anagrafica: VIP"',
    '"Sede: Estero"',
  ]);

  await pick('VIP', 'Nuovo');
  expect([tags.value, tags.errors]).toEqual([
    { stickersIncluded: ['0000000a'], stickersExcluded: [] },
    // "A" and "a" count as different masks.
    null,
  ]);
  await pick('VIP');
  expect([errors(), tags.errors]).toEqual([
    ['Combinazione di sticker esistente'],
    { uniqueStickersMask: true },
  ]);

  await pick('Estero');
  await open(1);
  await pick('Estero');
  expect(errors()).toEqual(['Stickers sia inclusi che esclusi:', '"Sede: Estero"']);
  const error = { mutualExclusiveGroup: ['00000004'] };
  expect(tags.errors).toEqual(error);
  tags.disable();
  tags.enable();
  expect(tags.errors).toEqual(error);
});

it('shows the value that the form writes, and is disabled with it', async () => {
  const { errors, fields, stable, tags } = await picker();
  const texts = () => fields().map((field) => field.querySelector('span')?.textContent);
  expect(texts()).toEqual(['"Anagrafica: Nuovo"', '']);
  tags.setValue(null);
  await stable();
  expect(texts()).toEqual(['"Anagrafica: Nuovo"', '']);
  tags.setValue({ stickersIncluded: null, stickersExcluded: ['0000000a'] });
  tags.disable();
  await stable();
  expect(texts()).toEqual(['', '"Anagrafica: VIP"']);
  expect([errors(), fields().map((field) => field.matches(':disabled'))]).toEqual([[], [true, true]]);
});

it('emits no value when a page enables it once more', async () => {
  const { tags } = await picker();
  const emitted = vi.fn();
  tags.valueChanges.subscribe(emitted);
  tags.enable({ emitEvent: false });
  expect(emitted).not.toHaveBeenCalled();
});

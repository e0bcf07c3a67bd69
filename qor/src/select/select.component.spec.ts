import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { ListItemsPipe } from './list-item';
import { QorSelect } from './select.component';

interface Town {
  name: string;
  province?: string;
}

const reggio: Town = { name: "Reggio Nell'Emilia", province: 'RE' };
const forli: Town = { name: 'Forlì', province: 'FC' };
const roma: Town = { name: 'Roma' };

@Component({
  imports: [ListItemsPipe, MatFormFieldModule, QorSelect, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <mat-label>Città</mat-label>
      <qor-select
        placeholder="Città"
        searchable
        useDescription
        [multiple]="multiple()"
        [emptyOption]="!multiple()"
        [formControl]="control"
        [items]="towns() | listItems: null : 'name' : 'province'"
        (selectionChange)="picked.push($event)"
      />
      <mat-error>Manca la città</mat-error>
    </mat-form-field>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly towns = signal([reggio, forli, roma]);
  readonly multiple = signal(false);
  readonly control = new FormControl<unknown>(null, Validators.required);
  readonly picked: unknown[] = [];
}

describe('qor-select', () => {
  const create = async (multiple = false) => {
    const fixture = TestBed.createComponent(HostComponent);
    const host = fixture.componentInstance;
    host.multiple.set(multiple);
    await fixture.whenStable();
    const trigger = fixture.nativeElement.querySelector('button') as HTMLButtonElement;
    const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
    const act = async (action: () => void) => {
      action();
      await fixture.whenStable();
    };
    return {
      host,
      act,
      trigger,
      shown: () => trigger.querySelector('span')?.textContent,
      error: () => fixture.nativeElement.querySelector('mat-error')?.textContent,
      options: () => all('mat-option').map((option) => option.textContent?.trim().replace(/\s+/g, ' ')),
      isOpen: () => all('qor-select-panel').length > 0,
      choose: (text: string) =>
        act(() =>
          all('mat-option')
            .find((option) => option.textContent?.includes(text))
            ?.click(),
        ),
      search: (text: string, ...keys: string[]) =>
        act(() => {
          const input = all('input')[0] as HTMLInputElement;
          input.value = text;
          input.dispatchEvent(new Event('input'));
          TestBed.tick();
          for (const key of keys) {
            const keyCode = key === 'ArrowDown' ? 40 : 13;
            input.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, cancelable: true }));
            TestBed.tick();
          }
        }),
    };
  };

  it('writes the record that is found and picked by keyboard, and keeps it when the list changes', async () => {
    const { act, host, isOpen, options, search, shown, trigger } = await create();
    await act(() => trigger.click());
    expect(options()).toEqual(['--', "Reggio Nell'Emilia RE", 'Forlì FC', 'Roma']);
    await search('forli fc');
    expect(options()).toEqual(['Forlì FC']);
    await search('r', 'ArrowDown', 'Enter');
    expect([host.control.value, ...host.picked]).toEqual([forli, forli]);
    expect(host.control.value).toBe(forli);
    expect([isOpen(), document.activeElement, shown()]).toEqual([false, trigger, 'Forlì']);

    await act(() => host.towns.set([{ ...roma }]));
    expect([host.control.value, shown()]).toEqual([forli, 'Forlì']);
    await act(() => host.control.setValue(null));
    expect(shown()).toBe('');
    expect(host.picked.length).toBe(1);
  });

  it('tells what is missing once the user has left it', async () => {
    const { act, choose, error, host, trigger } = await create();
    await act(() => trigger.click());
    await choose('--');
    expect(error()).toBeUndefined();
    await act(() => trigger.blur());
    expect(error()).toBe('Manca la città');
    await act(() => host.control.disable());
    expect([error(), trigger.disabled]).toEqual([undefined, true]);
  });

  it('takes several choices until it is closed', async () => {
    const { act, choose, host, isOpen, shown, trigger } = await create(true);
    await act(() => trigger.click());
    await choose('Roma');
    await choose('Forlì');
    await choose('Roma');
    await choose('Reggio');
    expect([host.control.value, isOpen(), shown()]).toEqual([
      [forli, reggio],
      true,
      "Forlì, Reggio Nell'Emilia",
    ]);
  });
});

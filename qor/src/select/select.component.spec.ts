/*
 * Drives the select as a customer would, inside a small host form, and reads the results from the
 * page and the control. Each select test calls create, which renders the host and returns helpers
 * that act and then wait until Angular has settled. The host's signals and its control are the
 * state that a test changes. The table at the end needs no component: it checks the text search of
 * the choices directly.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { of, throwError } from 'rxjs';
import { ListItemsPipe, SelectTriggerMode, searchItems } from './list-item';
import { PartialListItemProvider } from './partial-list-item-provider';
import { QorSelect } from './select.component';

interface Town {
  name: string;
  province?: string;
}

const reggio: Town = { name: "Reggio Nell'Emilia", province: 'RE' };
const forli: Town = { name: 'Forlì', province: 'FC' };
/**
 * Without a province the item has no description, so its row holds the label alone.
 */
const roma: Town = { name: 'Roma' };

/**
 * The null given to listItems makes the whole record the value of its choice. The control
 * therefore holds Town objects, not names.
 */
@Component({
  imports: [ListItemsPipe, MatFormFieldModule, QorSelect, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <mat-label>Città</mat-label>
      <qor-select
        placeholder="Città"
        searchable
        useDescription
        useMeta
        [provider]="provider()"
        [triggerMode]="triggerMode()"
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
  /**
   * Null stands for a list that is still loading.
   */
  readonly towns = signal<Town[] | null>([reggio, forli, roma]);
  readonly provider = signal<PartialListItemProvider | null>(null);
  /**
   * The mode must be given here. Without one the closed select would show all lines, because
   * useDescription and useMeta are on.
   */
  readonly triggerMode = signal<SelectTriggerMode>('default');
  readonly multiple = signal(false);
  readonly control = new FormControl<unknown>(null, Validators.required);
  /**
   * Collects only what selectionChange emits, so a test can tell picks from values that were set
   * by code.
   */
  readonly picked: unknown[] = [];
}

describe('qor-select', () => {
  // Sets the mode before the first rendering. The "--" choice exists only for a single choice,
  // because the host binds emptyOption to the opposite of multiple.
  const create = async (multiple = false) => {
    const fixture = TestBed.createComponent(HostComponent);
    const host = fixture.componentInstance;
    host.multiple.set(multiple);
    await fixture.whenStable();
    const trigger = fixture.nativeElement.querySelector('button') as HTMLButtonElement;
    // Searches the whole document, because the open list is an overlay and may lie outside the
    // fixture's element.
    const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
    const act = async (action: () => void) => {
      action();
      await fixture.whenStable();
    };
    return {
      host,
      act,
      page: fixture.nativeElement as HTMLElement,
      trigger,
      shown: () => trigger.querySelector('span')?.textContent,
      error: () => fixture.nativeElement.querySelector('mat-error')?.textContent,
      // Joins the lines of a row with single spaces, so label and description read as "Forlì FC".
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
          // The panel must filter its list and make the first result active before the keys
          // arrive. Otherwise they would move through the old list.
          TestBed.tick();
          for (const key of keys) {
            // Both properties are needed: the panel compares key, while the CDK's ListKeyManager
            // reads keyCode.
            const keyCode = key === 'ArrowDown' ? 40 : 13;
            input.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, cancelable: true }));
            TestBed.tick();
          }
        }),
    };
  };

  it('writes the record that is found and picked by keyboard', async () => {
    const { act, host, isOpen, options, search, shown, trigger } = await create();
    await act(() => trigger.click());
    expect(options()).toEqual(['--', "Reggio Nell'Emilia RE", 'Forlì FC', 'Roma']);
    // Finds the town without its accent, and with words from two lines, because the search joins
    // label and description.
    await search('forli fc');
    expect(options()).toEqual(['Forlì FC']);
    // The "r" leaves Reggio, Forlì and Roma with the first one active. One step down reaches
    // Forlì, and Enter picks it.
    await search('r', 'ArrowDown', 'Enter');
    expect([host.control.value, ...host.picked]).toEqual([forli, forli]);
    // The check above compares contents. This one proves that the control holds the very same
    // record.
    expect(host.control.value).toBe(forli);
    expect([isOpen(), document.activeElement, shown()]).toEqual([false, trigger, 'Forlì']);
    // A value set by code changes the shown text but emits no selectionChange, so the count of
    // picks stays at one.
    await act(() => host.control.setValue(null));
    expect(shown()).toBe('');
    expect(host.picked.length).toBe(1);
  });

  it('leaves the focus where the customer has moved it while the list was closing', async () => {
    const { act, isOpen, page, trigger } = await create();
    const next = page.appendChild(document.createElement('input'));
    await act(() => trigger.click());
    // Both steps belong in one action. The pick closes the list and focuses the trigger, then the
    // focus moves on before the overlay has gone. The overlay's later call of close must not take
    // it back.
    await act(() => {
      document.querySelector<HTMLElement>('mat-option')!.click();
      next.focus();
    });
    expect([isOpen(), document.activeElement]).toEqual([false, next]);
  });

  it('keeps a value that a new list lacks, and shows no text for it', async () => {
    const { act, host, shown } = await create();
    await act(() => host.control.setValue(forli));
    const shownWith: unknown[] = [];
    // Null keeps the texts of the previous list, a list without Forlì drops its text, and a list
    // with it brings the text back. The value stays the same throughout.
    for (const towns of [null, [roma], [roma, forli]]) {
      await act(() => host.towns.set(towns));
      shownWith.push(shown());
    }
    expect(shownWith).toEqual(['Forlì', '', 'Forlì']);
    expect(host.control.value).toBe(forli);
  });

  it('shows its error once the customer has left it', async () => {
    const { act, choose, error, host, trigger } = await create();
    await act(() => trigger.click());
    await choose('--');
    // The picked "--" writes null, which the required control rejects, but the control isn't
    // touched until the trigger loses the focus.
    expect(error()).toBeUndefined();
    await act(() => trigger.blur());
    expect(error()).toBe('Manca la città');
    await act(() => host.control.disable());
    expect([error(), trigger.disabled]).toEqual([undefined, true]);
  });

  it('takes several choices until it is closed', async () => {
    const { act, choose, host, isOpen, shown, trigger } = await create(true);
    await act(() => trigger.click());
    // A second pick of the same choice removes it: Roma, then Roma and Forlì, then Forlì, then
    // Forlì and Reggio. The result keeps the order of the picks, not that of the list.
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

  it('ignores a single value where several can be chosen', async () => {
    const { act, choose, host, shown, trigger } = await create(true);
    // A value that isn't an array counts as no choice, so the first pick starts a new array and
    // replaces it.
    await act(() => host.control.setValue('RM'));
    expect(shown()).toBe('');
    await act(() => trigger.click());
    await choose('Roma');
    expect(host.control.value).toEqual([roma]);
  });

  it('draws a few of 300 choices, and reaches every one by keyboard', async () => {
    const { act, host, options, trigger } = await create(true);
    const towns = Array.from({ length: 300 }, (_, index) => ({ name: `${index} Via Roma` }));
    await act(() => host.towns.set(towns));
    await act(() => trigger.click());
    const list = document.querySelector<HTMLElement>('[role=listbox]')!;
    // The focus stays on the list, which names its active row by id. This gives null if that row
    // isn't drawn.
    const active = () => document.getElementById(list.getAttribute('aria-activedescendant') ?? '');
    const press = (key: string, keyCode: number) =>
      act(() => list.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, cancelable: true })));
    expect(active()?.textContent).toContain('0 Via Roma');

    await press('End', 35);
    expect(active()?.textContent).toContain('299 Via Roma');
    // The position counts the whole list, not just the drawn rows.
    expect([active()?.ariaPosInSet, active()?.ariaSetSize]).toEqual(['300', '300']);
    // A long list draws the rows that fit the window's longer side, plus 30. With 1024 px and rows
    // of 48 px that is 22 + 30 = 52.
    expect(options().length).toBeLessThan(100);
    // Moves up by ten, from 299 to 289, which the space bar then picks.
    await press('PageUp', 33);
    await press(' ', 32);
    await press('7', 55);
    // The key manager waits for a pause in typing before it jumps to the label that starts with
    // "7". An earlier Enter would hit row 289 again and remove it.
    await vi.waitFor(() => expect(active()?.textContent).toContain('7 Via Roma'));
    await press('Enter', 13);
    expect(host.control.value).toEqual([towns[289], towns[7]]);
  });

  it('shows the chosen items with all their lines', async () => {
    const { act, host, page } = await create(true);
    host.triggerMode.set('full');
    await act(() => host.control.setValue([reggio, roma]));
    const lines = [...page.querySelectorAll('button qor-list-item-lines')].map((line) => line.textContent);
    expect(lines.map((line) => line.trim())).toEqual(["Reggio Nell'Emilia RE", 'Roma']);
  });

  it('shows the first of many that are chosen, and how many others there are', async () => {
    const { act, host, page } = await create(true);
    const towns = Array.from({ length: 240 }, (_, index) => ({ name: `Via ${index}` }));
    host.triggerMode.set('full');
    host.towns.set(towns);
    const shown = () => [...page.querySelector('.full')!.children].map((line) => line.textContent.trim());
    // Four is the most that show in full. With 240 only three show, and the last line counts the
    // other 237.
    await act(() => host.control.setValue(towns.slice(0, 4)));
    expect(shown()).toHaveLength(4);
    await act(() => host.control.setValue(towns));
    expect(shown()).toEqual(['Via 0', 'Via 1', 'Via 2', 'e altre 237']);
  });

  it('searches on the server, and repeats a failed search when the customer asks for it', async () => {
    const { act, host, options, search, trigger } = await create();
    const carpi = { value: 7, label: 'Carpi' };
    // Fails anew for each subscriber, so it can serve as two of the answers.
    const failure = throwError(() => new Error());
    // Each search takes the next answer: "car", "x", "y", "z" and the repeated "z".
    const answers = [of([carpi]), failure, of([]), failure, of([carpi])];
    const asked = vi.fn(() => answers.shift()!);
    host.provider.set(new PartialListItemProvider(() => of([]), asked));
    host.towns.set([]);
    await act(() => trigger.click());
    const notice = () => document.querySelector('qor-select-panel [aria-live] p')?.textContent;
    const seen: unknown[] = [notice()];
    for (const typed of ['car', 'x', 'y']) {
      await search(typed);
      // The panel waits 300 ms before it asks the server, so this still sees the notice of a
      // running search.
      seen.push(notice());
      await vi.waitFor(() => expect(notice()).not.toBe('Ricerca in corso…'));
      // There is no notice once choices are found, so the choices are recorded instead.
      seen.push(notice() ?? options());
    }
    const looking = 'Ricerca in corso…';
    const failed = 'Si è verificato un errore inatteso';
    expect(seen).toEqual([
      'Digita per cercare',
      looking,
      ['Carpi'],
      looking,
      failed,
      looking,
      'Nessun risultato',
    ]);
    await search('z');
    const again = await vi.waitFor(() => {
      const button = document.querySelector<HTMLElement>('qor-select-panel [matButton]');
      expect(button).not.toBeNull();
      return button!;
    });
    // The retry asks again for the same text without new typing, which is why "z" appears twice in
    // the calls below.
    await act(() => again.click());
    await vi.waitFor(() => expect(options()).toEqual(['Carpi']));
    expect(asked.mock.calls).toEqual([['car'], ['x'], ['y'], ['z'], ['z']]);
  });
});

// Each row holds a typed text and the indexes of the labels it must find. "baldi" matches inside a
// word, "via 14" finds both 145/B and 14/2, and "(" must count as plain text.
it.each([
  ['via garibaldi', [0]],
  ['gar 145/b bologna', [0]],
  ['baldi', [0]],
  ['mille 1', [2]],
  ['via 14', [0, 3]],
  ['bixio 14/2 40100', [3]],
  ['it 001 e 482', [0]],
  ['(', []],
])('finds "%s" in the choices %o', (typed, found) => {
  const labels = [
    'Via Giuseppe Garibaldi 145/B, Bologna IT001E48271635',
    'Via dei Mille 21, 10100 Torino',
    'Via dei Mille 12',
    'Via Verdi 3, presso Via Bixio 14/2, 40100 Bologna',
  ];
  // The index serves as the value, so the results compare directly with the table.
  const items = labels.map((label, value) => ({ value, label }));
  expect(searchItems(items, typed).map(({ value }) => value)).toEqual(found);
});

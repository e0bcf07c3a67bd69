/*
 * Puts the directive on a real form field and records each emitted list, then tests the word
 * matching and the default search text on their own. `splice(0)` empties the record at each step,
 * so that the next one sees only its own results.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { VeskSearchDirective } from './search.directive';
import { defaultSearchText, wordFilter } from './search-text';

@Component({
  imports: [VeskSearchDirective, ReactiveFormsModule],
  template: `
    <input
      [formControl]="search"
      [veskSearch]="names()"
      [veskSearchSettings]="settings"
      (searched)="results.push($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PickerComponent {
  readonly search = new FormControl('');
  readonly names = signal(['12_ROSSI MARIO', '1234_ROSSINI SRL', '12_BIANCHI ANNA']);
  readonly settings = { searchText: (name: string) => name };
  readonly results: string[][] = [];
}

it('searches when the text, the list or the state of the field changes', () => {
  const fixture = TestBed.createComponent(PickerComponent);
  const { names, results, search } = fixture.componentInstance;
  fixture.detectChanges();
  expect(results.splice(0)).toEqual([names()]);

  search.setValue(' ros 12');
  // Both words must occur, in any order and also inside longer ones: "12" is found in 1234, but
  // the entry for BIANCHI lacks "ros".
  expect(results.splice(0)).toEqual([['12_ROSSI MARIO', '1234_ROSSINI SRL']]);

  names.set(['12_Rossetti', '7_Verdi']);
  // Change detection hands the new list to the directive, which filters it by the text still in
  // the field.
  fixture.detectChanges();
  expect(results.splice(0)).toEqual([['12_Rossetti']]);

  search.disable({ emitEvent: true });
  expect(results.splice(0)).toEqual([names()]);
  search.enable();
  // Enabling also emits the unchanged value, which the directive drops; so one result arrives, not
  // two.
  expect(results.splice(0)).toEqual([['12_Rossetti']]);
});

it.each([
  ['società', "SOCIETA' AGRICOLA", true],
  ['mario ROSSI', 'Rossi Mario', true],
  ['niccolo', 'Niccolò Rossi', true],
  ['ros mar', 'Rossi\nMario', false],
  ['d’angelo', "D'Angelo Anna", true],
  ['verdi 1201', '41201_Condominio Via Verdi', true],
  ['verdi 12', '7_Condominio Via Verdi 1', false],
  ['.*', 'whatever', undefined],
])('finds "%s" in "%s": %s', (typed, text, found) => {
  // All words must share one line, so "ros mar" fails across the line break. ".*" contains no word
  // character, so there is no filter to call.
  expect(wordFilter(typed)?.(text)).toBe(found);
});

it('searches all values of an item by default', () => {
  // The two spaces surround the empty text that stands for the null note.
  expect(defaultSearchText({ id: 3, name: 'Rossi', note: null, open: true })).toBe('3 Rossi  true');
  expect(defaultSearchText(undefined)).toBe('');
});

/*
 * Filters a list in memory by the words typed into the form field on the same element. `prepare`
 * computes a search text for each item and `search` matches the words against these texts, so
 * typing needs only the second step. A changed input or a switch between enabled and disabled runs
 * both. Until `ngAfterContentInit` has stored the control, changed inputs do nothing.
 */
import { AfterContentInit, DestroyRef, Directive, OnChanges, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, NgControl } from '@angular/forms';
import { distinctUntilChanged, filter, map, startWith } from 'rxjs';
import { VeskSearchSettings, defaultSearchText, wordFilter } from './search-text';

/** Makes a text field search a loaded list. `searched` emits the matching items. */
@Directive({ selector: '[veskSearch]' })
export class VeskSearchDirective<T> implements AfterContentInit, OnChanges {
  readonly veskSearch = input<readonly T[] | null>();
  readonly veskSearchSettings = input<VeskSearchSettings<T> | null>();
  readonly searched = output<T[]>();

  private readonly field = inject(NgControl, { self: true });
  private readonly destroyRef = inject(DestroyRef);

  private control?: AbstractControl;
  private typed = '';
  private searchTexts: string[] = [];

  ngOnChanges(): void {
    if (this.control) {
      this.prepare();
    }
  }

  /** Not in the first `ngOnChanges`, because a field that is bound by name has no control then. */
  ngAfterContentInit(): void {
    const control = (this.control = this.field.control as AbstractControl);
    // Enabling or disabling a control emits its value again; the comparison with `typed` avoids a
    // second search then.
    control.valueChanges
      .pipe(
        map((value) => String(value ?? '')),
        filter((value) => value !== this.typed),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((value) => {
        this.typed = value;
        this.search();
      });
    // `startWith` causes the first emission of the list, before anything is typed. Later changes
    // of mere validity leave `disabled` equal and are dropped.
    control.statusChanges
      .pipe(
        startWith(control.status),
        map(() => control.disabled),
        distinctUntilChanged(),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.prepare());
  }

  private prepare(): void {
    const searchText = this.veskSearchSettings()?.searchText ?? defaultSearchText;
    // Keeps the order of `veskSearch`, because `search` finds a text by the index of its item. A
    // disabled field matches nothing and needs no texts.
    this.searchTexts = this.control?.disabled
      ? []
      : (this.veskSearch() ?? []).map((item) => searchText(item));
    this.search();
  }

  private search(): void {
    const matches = this.control?.disabled ? undefined : wordFilter(this.typed);
    const items = this.veskSearch() ?? [];
    // Without a filter a copy goes out, so a receiver that sorts it in place, as `orderBy` does,
    // leaves the input list alone.
    this.searched.emit(matches ? items.filter((_, index) => matches(this.searchTexts[index])) : [...items]);
  }
}

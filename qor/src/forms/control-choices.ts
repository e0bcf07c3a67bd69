import { signal } from '@angular/core';
import { AbstractControl, FormControl, Validators } from '@angular/forms';
import {
  EMPTY,
  Observable,
  catchError,
  distinctUntilChanged,
  map,
  of,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import type { QorListItem } from '../select/list-item';
import { PartialListItemProvider } from '../select/partial-list-item-provider';

/** A control that offers choices. */
interface ChoosingControl extends FormControl {
  readonly renderer: { configuration: unknown; dropMissing?: boolean };
  hidden(): boolean;
  readonly(): boolean;
  revalidate(): void;
}

/** What a control offers, and what becomes of its value when that changes. */
export class ControlChoices {
  /** They stay with the control, so that a field that appears again has its labels at once. */
  readonly items = signal<readonly QorListItem[]>([]);
  /** `items` are those of before. */
  readonly awaitsItems = signal(false);
  /** Searches the choices on the server. `items` then has those that are chosen. */
  readonly provider = signal<PartialListItemProvider | null>(null);
  /** The customer changed what the choices follow from: the next list tells whether the value stays. */
  isOutdated = false;

  /** A whole list has come. */
  private hasItems = false;

  constructor(
    private readonly control: ChoosingControl,
    /** Null says that the next list isn't known yet. */
    private readonly source: Observable<readonly QorListItem[] | PartialListItemProvider | null>,
    private readonly checks: Observable<void>,
  ) {}

  follow(): Observable<unknown> {
    return this.source.pipe(
      switchMap((choices, index) => {
        this.awaitsItems.set(!choices);
        if (!choices) {
          this.setOutdated(index > 0 && this.isLeftBehind());
          return EMPTY;
        }
        if (choices instanceof PartialListItemProvider) {
          this.setOutdated(false);
          this.provider.set(choices);
          return this.chosenOf(choices);
        }
        this.provider.set(null);
        this.setItems(choices);
        return EMPTY;
      }),
      tap((chosen) => this.items.set(chosen)),
    );
  }

  /** Only while the customer can choose again. */
  dropMissing(isOutdated: (value: unknown) => boolean = () => false): void {
    const { control } = this;
    const value: unknown = control.value;
    const isKnown = this.hasItems && !this.awaitsItems();
    if (!isKnown || value === null || control.hidden() || control.readonly()) {
      return;
    }
    const drops = control.renderer.dropMissing;
    const isOffered = (one: unknown) => this.items().some((item) => item.value === one);
    const stays = (one: unknown) => isOffered(one) || !(drops || isOutdated(one));
    const { multiple = Array.isArray(value) } = (control.renderer.configuration ?? {}) as {
      multiple?: boolean;
    };
    if (drops && multiple !== Array.isArray(value)) {
      control.reset(null);
    } else if (Array.isArray(value)) {
      const left = value.filter(stays);
      if (left.length < value.length) {
        control.reset(left);
      }
    } else if (!stays(value)) {
      control.reset(null);
    }
  }

  /** What the control holds stays where its text can't be looked up. */
  private chosenOf(provider: PartialListItemProvider): Observable<readonly QorListItem[]> {
    return this.checks.pipe(
      startWith(null),
      map((): unknown => this.control.value),
      distinctUntilChanged(),
      switchMap((value) => {
        const held = [value ?? []].flat();
        return provider.findByValues(held).pipe(catchError(() => of([])));
      }),
    );
  }

  private setItems(items: readonly QorListItem[]): void {
    const before = this.items();
    const { isOutdated } = this;
    this.items.set(items);
    this.hasItems = true;
    this.isOutdated = false;
    // What the customer changed elsewhere has brought the new list: what it lacks was meant for the old one.
    const wasOffered = (value: unknown) => before.some((item) => item.value === value);
    this.dropMissing((value) => isOutdated || (Boolean(this.control.parent?.dirty) && wasOffered(value)));
    if (isOutdated) {
      this.control.revalidate();
    }
  }

  /** The control holds a value, and the customer changed another one. */
  private isLeftBehind(): boolean {
    const group: (AbstractControl & { patched?: ReadonlySet<unknown> }) | null = this.control.parent;
    return Boolean(group?.dirty) && !group?.patched?.has(this.control) && !Validators.required(this.control);
  }

  private setOutdated(isOutdated: boolean): void {
    if (isOutdated !== this.isOutdated) {
      this.isOutdated = isOutdated;
      this.control.revalidate();
    }
  }
}

import { computed, signal } from '@angular/core';
import { AbstractControl, FormControl, ValidatorFn, Validators } from '@angular/forms';
import {
  EMPTY,
  Observable,
  distinctUntilChanged,
  ignoreElements,
  map,
  startWith,
  switchMap,
  tap,
} from 'rxjs';
import { repeatedCalls } from '../http/repeated-calls';
import type { QorListItem } from '../select/list-item';
import { PartialListItemProvider } from '../select/partial-list-item-provider';
import { REFUSED_UNCHECKED } from './unchecked';

/** A control that offers choices. */
interface ChoosingControl extends FormControl {
  readonly renderer: { configuration: unknown; dropMissing?: boolean };
  hidden(): boolean;
  readonly(): boolean;
  revalidate(): void;
}

const refuse = (text: string): ValidatorFn => {
  const error = { custom: { text } };
  return () => error;
};

/** Nobody knows whether what the control holds is in it. */
const refuseUnlisted: ValidatorFn = (control) => ({
  ...refuse('L’elenco non è arrivato, riprova')(control),
  ...REFUSED_UNCHECKED,
});
/** The customer would send, unseen, what belongs to another choice. */
const refuseOutdated = refuse('Il nuovo elenco è in caricamento');
/** The field draws nothing, and would send it all the same. */
const refuseMissing = refuse('Il valore di prima non è più disponibile: scegli di nuovo');
const refuseSomeMissing = refuse('Alcune scelte di prima non sono più disponibili: controlla l’elenco');

/** What a control offers, and what becomes of its value when that changes. */
export class ControlChoices {
  /** They stay with the control, so that a field that appears again has its labels at once. */
  readonly items = signal<readonly QorListItem[]>([]);
  private readonly offered = computed(() => new Set(this.items().map(({ value }) => value)));
  /** `items` are those of before. */
  readonly awaitsItems = signal(false);
  /** The list that it waits for could not be had, and nobody has asked again since. */
  readonly lacksItems = signal(false);
  /** Searches the choices on the server. `items` then has those that are chosen. */
  readonly provider = signal<PartialListItemProvider | null>(null);
  /** The customer changed what the choices follow from: the next list tells whether the value stays. */
  private isOutdated = false;
  /** A whole list has come. */
  private hasItems = false;

  constructor(
    private readonly control: ChoosingControl,
    /** Null says that the next list isn't known yet, undefined that it could not be had so far. */
    private readonly source: Observable<readonly QorListItem[] | PartialListItemProvider | null | undefined>,
    private readonly checks: Observable<void>,
  ) {}

  follow(): Observable<unknown> {
    return this.source.pipe(
      switchMap((choices, index) => {
        if (choices instanceof PartialListItemProvider) {
          this.isOutdated = false;
          this.provider.set(choices);
          this.hasItems = false;
          return this.chosenOf(choices);
        }
        if (choices) {
          this.provider.set(null);
          this.setItems(choices);
          return EMPTY;
        }
        if (choices === null) {
          this.isOutdated = index > 0 && this.isLeftBehind();
        }
        return this.waitFor(choices);
      }),
    );
  }

  /** Says what is wrong with the choice itself, before the checks of the control. */
  get refusal(): ValidatorFn | null {
    if (this.isUnseen && this.lacksItems()) {
      return refuseUnlisted;
    }
    if (this.isOutdated) {
      return refuseOutdated;
    }
    const { length } = this.missing();
    return length ? (length < this.held.length ? refuseSomeMissing : refuseMissing) : null;
  }

  /** The control holds something that the customer can't see yet: nobody knows whether it stands. */
  get isUnseen(): boolean {
    return this.awaitsItems() && this.held.length > 0;
  }

  /** Of what the control holds, that which the choices are known to lack. */
  missing(): unknown[] {
    const provider = this.provider();
    return this.held.filter((one) =>
      provider ? provider.lacks(one) : this.isKnown && !this.offered().has(one),
    );
  }

  /** Only while the customer can choose again. Of several choices those that are left stand. */
  dropMissing(isOutdated: (value: unknown) => boolean = () => false): void {
    const { hidden, readonly, renderer, value } = this.control;
    if (!this.isKnown || value === null || hidden() || readonly()) {
      return;
    }
    const isList = Array.isArray(value);
    const { multiple = isList } = (renderer.configuration ?? {}) as { multiple?: boolean };
    const dropped = this.missing().filter((one) => renderer.dropMissing || isOutdated(one));
    if (renderer.dropMissing && multiple !== isList) {
      this.reset(null);
    } else if (dropped.length) {
      this.reset(isList ? value.filter((one) => !dropped.includes(one)) : null);
    }
  }

  private get held(): unknown[] {
    const { value } = this.control;
    return value === '' ? [] : [value ?? []].flat();
  }

  private get isKnown(): boolean {
    return this.hasItems && !this.awaitsItems();
  }

  /** Nobody has chosen that: no rule should answer it. */
  private reset(value: unknown): void {
    const group = (this.control.parent ?? {}) as { isLoading?: boolean };
    const { isLoading } = group;
    group.isLoading = true;
    this.control.reset(value);
    group.isLoading = isLoading;
  }

  private waitFor(items: null | undefined): Observable<never> {
    this.awaitsItems.set(true);
    this.lacksItems.set(items === undefined);
    this.control.revalidate();
    return items === null
      ? EMPTY
      : repeatedCalls.pipe(
          tap(() => this.waitFor(null)),
          ignoreElements(),
        );
  }

  private show(items: readonly QorListItem[]): void {
    this.awaitsItems.set(false);
    this.lacksItems.set(false);
    this.items.set(items);
  }

  private chosenOf(provider: PartialListItemProvider): Observable<unknown> {
    return this.checks.pipe(
      startWith(null),
      map((): unknown => this.control.value),
      distinctUntilChanged(),
      switchMap((value) => provider.findByValues([value ?? []].flat())),
      switchMap((chosen) => {
        if (!chosen) {
          return this.waitFor(chosen);
        }
        this.show(chosen);
        this.control.revalidate();
        return EMPTY;
      }),
    );
  }

  private setItems(items: readonly QorListItem[]): void {
    const before = this.offered();
    const { isOutdated } = this;
    this.show(items);
    this.hasItems = true;
    this.isOutdated = false;
    // What the customer changed elsewhere has brought the new list: what it lacks was meant for the old one.
    const isChanged = Boolean(this.control.parent?.dirty);
    this.dropMissing((value) => isOutdated || (isChanged && before.has(value)));
    this.control.revalidate();
  }

  /** The control holds a value, and the customer changed another one. */
  private isLeftBehind(): boolean {
    const group: (AbstractControl & { patched?: ReadonlySet<unknown> }) | null = this.control.parent;
    return Boolean(group?.dirty) && !group?.patched?.has(this.control) && !Validators.required(this.control);
  }
}

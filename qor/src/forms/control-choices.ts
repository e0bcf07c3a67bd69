import { computed, signal } from '@angular/core';
import { FormControl, ValidationErrors } from '@angular/forms';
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
import { QorListItem, choiceKey } from '../select/list-item';
import { PartialListItemProvider } from '../select/partial-list-item-provider';
import { REFUSED_UNCHECKED } from './unchecked';

/** A control that offers choices. */
interface ChoosingControl extends FormControl {
  readonly renderer: { configuration: unknown };
  hidden(): boolean;
  readonly(): boolean;
  revalidate(): void;
}

const NO_LIST = 'L’elenco non è arrivato, riprova';
const DROPPED = 'Il valore di prima non è più disponibile: scegli di nuovo';
const SOME_DROPPED = 'Alcune scelte di prima non sono più disponibili: controlla l’elenco';

const REFUSED_WITHOUT_LIST: ValidationErrors = { custom: { text: NO_LIST }, ...REFUSED_UNCHECKED };

/** The choices that a control offers, and what becomes of its value when they change. */
export class ControlChoices {
  /** The latest list. It stays while the next one is on its way, so that the field keeps its texts. */
  readonly items = signal<readonly QorListItem[]>([]);
  /** "unknown" until the source of the list has given something. */
  private readonly listState = signal<'unknown' | 'loading' | 'failed' | 'known'>('unknown');
  /** The next list is loading, or has failed. */
  readonly awaitsItems = computed(() => ['loading', 'failed'].includes(this.listState()));
  /** The next list has failed, and the customer hasn't tried again since. */
  readonly lacksItems = computed(() => this.listState() === 'failed');
  /** Searches the choices on the server. `items` then has those that are chosen. */
  readonly provider = signal<PartialListItemProvider | null>(null);
  /** Tells the customer that a choice was dropped, until the control gets another value or the form is sent. */
  readonly dropped = signal<string | null>(null);
  readonly notice = computed(() => (this.lacksItems() ? NO_LIST : this.dropped()));

  constructor(
    private readonly control: ChoosingControl,
    /** Null says that the next list isn't known yet, undefined that it could not be had so far. */
    private readonly source: Observable<readonly QorListItem[] | PartialListItemProvider | null | undefined>,
    private readonly checks: Observable<void>,
  ) {}

  follow(): Observable<unknown> {
    return this.source.pipe(
      switchMap((choices) => {
        const provider = choices instanceof PartialListItemProvider ? choices : null;
        if (choices) {
          this.provider.set(provider);
        }
        return provider ? this.findChosen(provider) : this.take(choices as readonly QorListItem[] | null);
      }),
    );
  }

  /** The list that would show what the control holds could not be had. */
  get refusal(): ValidationErrors | null {
    return this.lacksItems() && this.held.length ? REFUSED_WITHOUT_LIST : null;
  }

  /** The form waits for the list that shows what the control holds. */
  get isUnseen(): boolean {
    return this.awaitsItems() && this.held.length > 0;
  }

  /** The values of the control that its list lacks. */
  missing(): unknown[] {
    const offered = new Set(this.items().map(({ value }) => choiceKey(value)));
    return this.listState() === 'known' ? this.held.filter((one) => !offered.has(choiceKey(one))) : [];
  }

  /**
   * Drops what the list lacks, while the customer can choose again. What it has, the control holds as the list does: a
   * number, or its text.
   */
  settle(): void {
    const { control, held } = this;
    if (this.listState() !== 'known' || !held.length) {
      return;
    }
    const isList = Array.isArray(control.value);
    const { multiple = isList } = (control.renderer.configuration ?? {}) as { multiple?: boolean };
    const isOpen = control.enabled && !control.hidden() && !control.readonly();
    const missing = isOpen ? (multiple === isList ? this.missing() : held) : [];
    const offered = new Map(this.items().map(({ value }) => [choiceKey(value), value]));
    const kept = held
      .filter((one) => !missing.includes(one))
      .map((one) => offered.get(choiceKey(one)) ?? one);
    const value = isList ? kept : (kept[0] ?? null);
    if (missing.length) {
      control.reset(value, { emitEvent: false });
      this.dropped.set(kept.length ? SOME_DROPPED : DROPPED);
    } else if (kept.some((one, index) => one !== held[index])) {
      control.setValue(value, { emitEvent: false });
    } else {
      return;
    }
    // The customer has chosen nothing that a rule should answer.
    const group = (control.parent ?? {}) as { isLoading?: boolean };
    const { isLoading } = group;
    group.isLoading = true;
    control.updateValueAndValidity();
    group.isLoading = isLoading;
  }

  private get held(): unknown[] {
    const { value } = this.control;
    return value === '' ? [] : [value ?? []].flat();
  }

  private take(items: readonly QorListItem[] | null | undefined): Observable<unknown> {
    this.listState.set(items ? 'known' : items === null ? 'loading' : 'failed');
    if (items) {
      this.items.set(items);
      this.settle();
    }
    this.control.revalidate();
    return items === undefined
      ? repeatedCalls.pipe(
          tap(() => this.take(null)),
          ignoreElements(),
        )
      : EMPTY;
  }

  private findChosen(provider: PartialListItemProvider): Observable<unknown> {
    return this.checks.pipe(
      startWith(null),
      map((): unknown => this.control.value),
      distinctUntilChanged(),
      switchMap((value) => provider.findByValues([value ?? []].flat())),
      switchMap((chosen) => this.take(chosen)),
    );
  }
}

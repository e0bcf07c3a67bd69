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

const NO_LIST = 'Non siamo riusciti a caricare l’elenco, riprova';
const DROPPED = 'Il valore di prima non è più disponibile: scegli di nuovo';
const SOME_DROPPED = 'Alcune scelte di prima non sono più disponibili: controlla l’elenco';

const REFUSED_WITHOUT_LIST: ValidationErrors = { custom: { text: NO_LIST }, ...REFUSED_UNCHECKED };

/** The choices of a control. They also decide which values it may keep. */
export class ControlChoices {
  /** The latest list. It stays while the next one is loading, because it has the texts of the chosen values. */
  readonly items = signal<readonly QorListItem[]>([]);
  /** "unknown" until the source of the list has given something. */
  private readonly listState = signal<'unknown' | 'loading' | 'failed' | 'known'>('unknown');
  /** The next list has not arrived: it is loading, or has failed. */
  readonly isListPending = computed(() => ['loading', 'failed'].includes(this.listState()));
  /** The next list has failed, and the customer hasn't tried again since. */
  readonly hasListFailed = computed(() => this.listState() === 'failed');
  /** Searches the choices on the server. `items` then has only the chosen ones. */
  readonly provider = signal<PartialListItemProvider | null>(null);
  /** The message that a choice was dropped, until the control gets another value or the form is sent. */
  readonly dropped = signal<string | null>(null);
  readonly notice = computed(() => (this.hasListFailed() ? NO_LIST : this.dropped()));

  constructor(
    private readonly control: ChoosingControl,
    /** Null means that the next list is loading, undefined that it has failed. */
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
        return provider ? this.findChosen(provider) : this.useList(choices as readonly QorListItem[] | null);
      }),
    );
  }

  /** The error of a control with a value whose list has failed. */
  get refusal(): ValidationErrors | null {
    return this.hasListFailed() && this.values.length ? REFUSED_WITHOUT_LIST : null;
  }

  /** True while the list is loading that has the text of the control's value. */
  get isTextPending(): boolean {
    return this.listState() === 'loading' && this.values.length > 0;
  }

  /** The values of the control that its list lacks. */
  missing(): unknown[] {
    const offered = new Set(this.items().map(({ value }) => choiceKey(value)));
    return this.listState() === 'known' ? this.values.filter((value) => !offered.has(choiceKey(value))) : [];
  }

  /**
   * Drops values that the list lacks, while the customer can choose again. The others get the type that they have in
   * the list: a number and its text are the same choice.
   */
  adjustValue(): void {
    const { control, values } = this;
    if (this.listState() !== 'known' || !values.length) {
      return;
    }
    const isList = Array.isArray(control.value);
    const { multiple = isList } = (control.renderer.configuration ?? {}) as { multiple?: boolean };
    const isEditable = control.enabled && !control.hidden() && !control.readonly();
    const missing = isEditable ? (multiple === isList ? this.missing() : values) : [];
    const offered = new Map(this.items().map(({ value }) => [choiceKey(value), value]));
    const kept = values
      .filter((value) => !missing.includes(value))
      .map((value) => offered.get(choiceKey(value)) ?? value);
    const value = isList ? kept : (kept[0] ?? null);
    if (missing.length) {
      control.reset(value, { emitEvent: false });
      this.dropped.set(kept.length ? SOME_DROPPED : DROPPED);
    } else if (kept.some((value, index) => value !== values[index])) {
      control.setValue(value, { emitEvent: false });
    } else {
      return;
    }
    control.updateValueAndValidity();
  }

  private get values(): unknown[] {
    const { value } = this.control;
    return value === '' ? [] : [value ?? []].flat();
  }

  private useList(items: readonly QorListItem[] | null | undefined): Observable<unknown> {
    this.listState.set(items ? 'known' : items === null ? 'loading' : 'failed');
    if (items) {
      this.items.set(items);
      this.adjustValue();
    }
    this.control.revalidate();
    return items === undefined
      ? repeatedCalls.pipe(
          tap(() => this.useList(null)),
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
      switchMap((chosen) => this.useList(chosen)),
    );
  }
}

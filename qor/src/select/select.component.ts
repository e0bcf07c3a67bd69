import { CdkConnectedOverlay, ConnectedPosition } from '@angular/cdk/overlay';
import {
  ChangeDetectionStrategy,
  Component,
  DoCheck,
  ElementRef,
  Input,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { ControlValueAccessor, FormGroupDirective, NgControl, NgForm, Validators } from '@angular/forms';
import { ErrorStateMatcher } from '@angular/material/core';
import { MAT_FORM_FIELD, MatFormFieldControl } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { Subject } from 'rxjs';
import { repeatedCalls } from '../http/repeated-calls';
import { QorListItem, SelectTriggerMode, showsAllLines } from './list-item';
import { QorListItemLines } from './list-item-lines.component';
import { PartialListItemProvider } from './partial-list-item-provider';
import { QorSelectPanel } from './select-panel.component';

/** More would make a field longer than the screen. */
const MOST_SHOWN = 4;

let count = 0;

/** A select with a list that can be searched, for one or several choices. */
@Component({
  selector: 'qor-select',
  imports: [CdkConnectedOverlay, MatIcon, QorListItemLines, QorSelectPanel],
  templateUrl: './select.component.html',
  styleUrl: './select.component.scss',
  providers: [{ provide: MatFormFieldControl, useExisting: QorSelect }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorSelect implements ControlValueAccessor, MatFormFieldControl<unknown>, DoCheck {
  /** Null while it isn't known. */
  readonly items = input<readonly QorListItem[] | null>([]);
  /** The list has failed. */
  readonly hasListFailed = input(false);
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly searchable = input(false, { transform: booleanAttribute });
  readonly searchPlaceholder = input('Cerca');
  readonly useDescription = input(false, { transform: booleanAttribute });
  readonly useMeta = input(false, { transform: booleanAttribute });
  /** Offers "--" first, to choose nothing. */
  readonly emptyOption = input(false, { transform: booleanAttribute });
  readonly emptyValue = input<unknown>(null);
  /** The message for a list without choices, such as "Scegli prima il comune". By default "Nessun risultato". */
  readonly emptyText = input<string>();
  readonly triggerMode = input<SelectTriggerMode>();
  /** Searches choices on the server. `items` then needs only those that are chosen. */
  readonly provider = input<PartialListItemProvider | null>(null);
  /** The new value, after a pick of the user. */
  readonly selectionChange = output<unknown>();

  @Input() placeholder = '';

  @Input({ transform: booleanAttribute })
  get required(): boolean {
    return this.isRequired() || Boolean(this.ngControl?.control?.hasValidator(Validators.required));
  }
  set required(required: boolean) {
    this.isRequired.set(required);
  }

  /** Disables the select, but not its control. */
  @Input({ transform: booleanAttribute })
  get disabled(): boolean {
    return this.isLocked() || this.isControlDisabled();
  }
  set disabled(disabled: boolean) {
    this.isLocked.set(disabled);
  }

  readonly id = `qor-select-${++count}`;
  readonly controlType = 'qor-select';
  readonly disableAutomaticLabeling = true;
  readonly stateChanges = new Subject<void>();
  readonly ngControl = inject(NgControl, { self: true, optional: true });

  private readonly hasError = signal(false);
  private readonly isRequired = signal(false);
  private readonly isLocked = signal(false);
  private readonly isControlDisabled = signal(false);
  private readonly current = signal<unknown>(null);
  private readonly errorStateMatcher = inject(ErrorStateMatcher);
  private readonly form =
    inject(FormGroupDirective, { optional: true }) ?? inject(NgForm, { optional: true });
  private readonly trigger = viewChild.required<ElementRef<HTMLElement>>('trigger');
  private onChange: (value: unknown) => void = () => {};
  private onTouched = () => {};

  protected readonly formField = inject(MAT_FORM_FIELD, { optional: true });
  protected readonly isOpen = signal(false);
  protected readonly hasFocus = signal(false);
  protected readonly choices = computed(() => {
    const items = this.items();
    return items && this.emptyOption()
      ? [{ value: this.emptyValue(), label: '--' }, ...items]
      : (items ?? []);
  });
  protected readonly values = computed(() => {
    const value = this.current();
    return this.multiple() ? (Array.isArray(value) ? value : []) : [value];
  });
  /**
   * The items of the latest list, by their values. They stay while the next list is loading, because the chosen items
   * need their texts.
   */
  private readonly known = linkedSignal<readonly QorListItem[] | null, Map<unknown, QorListItem>>({
    source: this.items,
    computation: (items, previous) =>
      // Of two choices with one value the first counts.
      items
        ? new Map([...items].reverse().map((item) => [item.value, item]))
        : (previous?.value ?? new Map()),
  });
  protected readonly chosen = computed(() => this.values().flatMap((value) => this.known().get(value) ?? []));
  /** The control holds a choice whose text isn't known yet. */
  protected readonly isAwaited = computed(
    () =>
      !this.items() &&
      !this.hasListFailed() &&
      !this.chosen().length &&
      this.values().some((value) => (value ?? '') !== ''),
  );
  protected readonly shown = computed(() => {
    const chosen = this.chosen();
    // One item less, so that "e altre 1" never appears.
    return chosen.length > MOST_SHOWN ? chosen.slice(0, MOST_SHOWN - 1) : chosen;
  });

  protected readonly isFull = computed(() =>
    showsAllLines(this.triggerMode(), this.useDescription() || this.useMeta()),
  );
  protected readonly text = computed(() =>
    this.chosen()
      .map(({ label }) => label)
      .join(', '),
  );
  protected readonly origin =
    this.formField?.getConnectedOverlayOrigin() ?? inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly width = signal(0);
  protected readonly positions: ConnectedPosition[] = [
    { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' },
    { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom' },
  ];

  constructor() {
    if (this.ngControl) {
      this.ngControl.valueAccessor = this;
    }
    effect(() => {
      void [this.focused, this.empty, this.disabled, this.isRequired()];
      this.stateChanges.next();
    });
  }

  get errorState(): boolean {
    return this.hasError();
  }

  get value(): unknown {
    return this.current();
  }

  get focused(): boolean {
    return this.hasFocus() || this.isOpen();
  }

  get empty(): boolean {
    return !this.chosen().length && !this.isAwaited();
  }

  get shouldLabelFloat(): boolean {
    return !this.empty || this.isOpen();
  }

  /** Errors show as in other fields: once the control was touched or its form was sent. */
  ngDoCheck(): void {
    const errorState = this.errorStateMatcher.isErrorState(this.ngControl?.control ?? null, this.form);
    if (errorState !== this.errorState) {
      this.hasError.set(errorState);
      this.stateChanges.next();
    }
  }

  writeValue(value: unknown): void {
    this.current.set(value);
  }

  registerOnChange(onChange: (value: unknown) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.isControlDisabled.set(disabled);
  }

  setDescribedByIds(ids: string[]): void {
    this.trigger().nativeElement.setAttribute('aria-describedby', ids.join(' '));
  }

  onContainerClick(): void {
    this.width.set(this.origin.nativeElement.offsetWidth);
    this.isOpen.set(!this.disabled);
    repeatedCalls.next();
  }

  protected leave(): void {
    this.hasFocus.set(false);
    if (!this.isOpen()) {
      this.onTouched();
    }
  }

  protected close(): void {
    // The overlay calls this again when it has gone. By then the focus may be elsewhere.
    if (!this.isOpen()) {
      return;
    }
    this.isOpen.set(false);
    this.trigger().nativeElement.focus();
  }

  protected pick(picked: unknown): void {
    const others = this.values().filter((value) => value !== picked);
    const isChosen = others.length < this.values().length;
    const value = this.multiple() ? (isChosen ? others : [...others, picked]) : picked;
    if (!this.multiple()) {
      this.close();
    }
    this.current.set(value);
    this.onChange(value);
    this.selectionChange.emit(value);
  }
}

/*
 * Turns the value of a form control into a list of records. `writeValue` passes the value to the
 * config's factory and keeps the latest answer in `items`. Only one subscription is held at a
 * time: the next write or the end of the component cancels it.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Directive,
  TemplateRef,
  computed,
  contentChild,
  forwardRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { Observable, Subscription } from 'rxjs';

/**
 * `V` defaults to `never` so that a config for any value type, such as
 * `LinkedItemsConfig<number[], string>`, fits the component's untyped input.
 */
export interface LinkedItemsConfig<V = never, T = unknown> {
  /** The records that a value points to. */
  itemsFactory: (value: V) => Observable<T[]>;
  emptyState: {
    icon?: string | null;
    noItemsLabel: string;
    selectItemsLabel?: string;
  };
}

/** Marks the template that draws one item. */
@Directive({ selector: '[zelmLinkedItemDef]' })
export class ZelmLinkedItemDef {
  readonly template = inject<TemplateRef<{ $implicit: unknown }>>(TemplateRef);
}

/** Shows the records that a form control points to. The value can't be changed here. */
@Component({
  selector: 'zelm-linked-items',
  imports: [MatButton, MatIcon, NgTemplateOutlet],
  templateUrl: './linked-items.component.html',
  styleUrl: './linked-items.component.scss',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ZelmLinkedItemsComponent), multi: true },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZelmLinkedItemsComponent implements ControlValueAccessor {
  readonly config = input.required<LinkedItemsConfig>();
  protected readonly itemDef = contentChild.required(ZelmLinkedItemDef);

  private readonly value = signal<unknown>(null);
  /**
   * An empty array counts as no value, although it is truthy.
   */
  protected readonly hasValues = computed(() => {
    const value = this.value();
    return Array.isArray(value) ? value.length > 0 : Boolean(value);
  });
  protected readonly items = signal<unknown[]>([]);
  protected readonly disabled = signal(false);

  private itemsOfValue?: Subscription;
  /**
   * Still unset at the first write, because Angular writes the control's value before it registers
   * this callback.
   */
  private onChange?: (value: unknown) => void;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.itemsOfValue?.unsubscribe());
  }

  writeValue(value: unknown): void {
    // Without this, a slow answer for the previous value could overwrite the records of the new
    // one.
    this.itemsOfValue?.unsubscribe();
    this.value.set(value);
    // An empty array passes this test, so the factory must cope with `[]`. Old items stay until
    // the new stream emits.
    if (value) {
      this.itemsOfValue = this.config()
        .itemsFactory(value as never)
        .subscribe((items) => this.items.set(items));
    } else {
      this.items.set([]);
    }
    this.onChange?.(value);
  }

  registerOnChange(onChange: (value: unknown) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(): void {}

  setDisabledState(disabled: boolean): void {
    this.disabled.set(disabled);
  }
}

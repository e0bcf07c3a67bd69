import { ActiveDescendantKeyManager, CdkTrapFocus, InputModalityDetector } from '@angular/cdk/a11y';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { MAT_OPTION_PARENT_COMPONENT, MatOption } from '@angular/material/core';
import { MatIcon } from '@angular/material/icon';
import { QorListItem, searchItems } from './list-item';

/** What an open select shows: its choices, under a field that searches them. */
@Component({
  selector: 'qor-select-panel',
  imports: [MatIcon, MatOption],
  templateUrl: './select-panel.component.html',
  styleUrl: './select-panel.component.scss',
  providers: [
    {
      provide: MAT_OPTION_PARENT_COMPONENT,
      useFactory: (panel: QorSelectPanel) => ({
        get multiple() {
          return panel.multiple();
        },
      }),
      deps: [QorSelectPanel],
    },
  ],
  hostDirectives: [CdkTrapFocus],
  host: {
    class: 'dalo-select-panel',
    '[id]': 'id()',
    role: 'dialog',
    'aria-modal': 'true',
    '[attr.aria-label]': 'label()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorSelectPanel implements AfterViewInit {
  readonly id = input('');
  readonly label = input('');
  readonly items = input<readonly QorListItem[]>([]);
  readonly values = input<readonly unknown[]>([]);
  readonly multiple = input(false);
  readonly searchable = input(false);
  readonly searchPlaceholder = input('');
  readonly useDescription = input(false);
  readonly useMeta = input(false);
  readonly picked = output<unknown>();
  readonly closed = output<void>();

  private readonly options = viewChildren(MatOption);
  private readonly rows = viewChildren(MatOption, { read: ElementRef<HTMLElement> });
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly search = viewChild<ElementRef<HTMLElement>>('search');
  private readonly isTouched = inject(InputModalityDetector).mostRecentModality === 'touch';
  private readonly keys = new ActiveDescendantKeyManager(this.options, inject(Injector));

  protected readonly typed = signal('');
  protected readonly found = computed(() => searchItems(this.items(), this.typed()));
  protected readonly activeId = signal<string | null>(null);

  constructor() {
    this.keys.change.pipe(takeUntilDestroyed()).subscribe((index) => {
      this.activeId.set(this.keys.activeItem?.id ?? null);
      this.scrollTo(index);
    });
    effect(() => {
      const options = this.options();
      untracked(() => this.startAt(options.findIndex(({ value }) => this.values().includes(value))));
    });
    effect(() => {
      const values = this.values();
      this.options().forEach((option) =>
        values.includes(option.value) ? option.select(false) : option.deselect(false),
      );
    });
  }

  /** After a touch the search waits to be tapped: the phone's keyboard would cover the list. */
  ngAfterViewInit(): void {
    const start = (!this.isTouched && this.search()) || this.list();
    start.nativeElement.focus({ preventScroll: true });
  }

  protected handleKey(event: KeyboardEvent): void {
    if (event.key !== 'Enter') {
      this.keys.onKeydown(event);
    } else if (this.keys.activeItem) {
      event.preventDefault();
      this.picked.emit(this.keys.activeItem.value);
    }
  }

  private startAt(chosen: number): void {
    const start = Math.max(chosen, 0);
    if (this.isTouched) {
      // No key has been pressed that the mark of the active choice could answer.
      this.keys.updateActiveItem(start);
      this.scrollTo(start);
    } else {
      this.keys.setActiveItem(start);
    }
  }

  private scrollTo(index: number): void {
    this.rows().at(index)?.nativeElement.scrollIntoView({ block: 'nearest' });
  }
}

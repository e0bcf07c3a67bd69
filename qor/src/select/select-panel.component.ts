import { CdkTrapFocus, InputModalityDetector, ListKeyManager } from '@angular/cdk/a11y';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterRenderEffect,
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
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { catchError, concat, of, switchMap, timer } from 'rxjs';
import { WindowRef } from '../core/window-ref';
import { repeatedCalls } from '../http/repeated-calls';
import { QorListItem, longLines, searchItems } from './list-item';
import { QorListItemLines } from './list-item-lines.component';
import { PartialListItemProvider } from './partial-list-item-provider';

/** Longer lists draw only the rows near the visible ones. Most of these have the same height. */
const LONGEST_WHOLE_LIST = 50;
/** Rows are added and removed in blocks of this size. One more block is drawn on each side for fast scrolling. */
const BLOCK = 10;
const USUAL_HEIGHT = 48;
/** The server is asked once the customer has stopped typing. */
const TYPING_PAUSE = 300;

/** The keys that move through the list while the customer types a search. */
const SEARCH_MOVES = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp'];

/** The content of an open select: a search field and the choices. */
@Component({
  selector: 'qor-select-panel',
  imports: [MatButton, MatIcon, MatOption, QorListItemLines],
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
  /** The list is loading. */
  readonly isWaiting = input(false);
  /** The list has failed. */
  readonly hasListFailed = input(false);
  /** The message for a list without choices. */
  readonly emptyText = input<string>();
  readonly values = input<readonly unknown[]>([]);
  readonly multiple = input(false);
  readonly searchable = input(false);
  readonly searchPlaceholder = input('');
  readonly useDescription = input(false);
  readonly useMeta = input(false);
  readonly provider = input<PartialListItemProvider | null>(null);
  readonly picked = output<unknown>();
  readonly closed = output<void>();

  private readonly options = viewChildren<unknown, MatOption>('row', { read: MatOption });
  private readonly elements = viewChildren<unknown, ElementRef<HTMLElement>>('row', { read: ElementRef });
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly search = viewChild<ElementRef<HTMLElement>>('search');
  private readonly ruler = viewChild<unknown, ElementRef<HTMLElement>>('ruler', { read: ElementRef });
  private readonly isTouched = inject(InputModalityDetector).mostRecentModality === 'touch';
  private readonly window = inject(WindowRef);
  private readonly windowWidth = toSignal(this.window.width$);

  protected readonly typed = signal('');
  private readonly tries = signal(0);
  private readonly lookup = computed(() => {
    this.tries();
    const typed = this.typed().trim();
    const provider = this.provider();
    return provider && typed ? { provider, typed } : null;
  });
  private readonly answer = toSignal(
    toObservable(this.lookup).pipe(
      switchMap((lookup) => {
        const items$ = timer(TYPING_PAUSE).pipe(
          switchMap(() => lookup!.provider.findBySearch(lookup!.typed)),
          catchError(() => of('failed' as const)),
        );
        return lookup ? concat(of(null), items$) : of(null);
      }),
    ),
  );
  protected readonly found = computed(() => {
    const answer = this.answer();
    if (this.lookup()) {
      return answer && answer !== 'failed' ? answer : [];
    }
    return searchItems(this.items(), this.typed());
  });
  /** The search or the list has failed. */
  protected readonly hasFailed = computed(
    () => this.answer() === 'failed' || (this.hasListFailed() && !this.provider()),
  );
  /** The message in place of choices, or below the chosen ones before a search on the server. */
  protected readonly notice = computed(() => {
    const answer = this.answer();
    if (this.provider() && !this.lookup()) {
      return 'Digita per cercare';
    }
    if (this.found().length) {
      return null;
    }
    if (this.hasFailed()) {
      return 'Si è verificato un errore inatteso';
    }
    if (this.isWaiting() || (this.lookup() && !answer)) {
      return 'Ricerca in corso…';
    }
    return (!this.items().length && this.emptyText()) || 'Nessun risultato';
  });
  private readonly keys = new ListKeyManager(
    computed(() => this.found().map(({ label }) => ({ getLabel: () => label }))),
    inject(Injector),
  )
    .withHomeAndEnd()
    .withPageUpDown()
    .withTypeAhead();

  /** The row that the keys have reached. */
  protected readonly active = signal(-1);
  protected readonly rowHeight = signal(USUAL_HEIGHT);
  protected readonly scrolled = signal(0);
  private readonly all = computed(() => (this.lookup() ? this.found() : this.items()));
  protected readonly isLong = computed(() => this.all().length > LONGEST_WHOLE_LIST);
  /** A hidden row that gives all rows their height. The few longer rows are higher. */
  protected readonly sample = computed(() => (this.isLong() ? longLines(this.all()) : null));
  protected readonly start = computed(() => {
    const block = Math.floor(this.scrolled() / this.rowHeight() / BLOCK);
    return this.isLong() ? Math.max(0, block - 1) * BLOCK : 0;
  });
  protected readonly rows = computed(() => {
    const { innerHeight, innerWidth } = this.window.nativeWindow;
    // Enough rows for both orientations of a phone.
    const inSight = Math.ceil(Math.max(innerHeight, innerWidth) / this.rowHeight());
    return this.isLong()
      ? this.found().slice(this.start(), this.start() + inSight + 3 * BLOCK)
      : this.found();
  });
  protected readonly activeId = computed(() => {
    const index = this.active() - this.start();
    return this.rows()[index] ? this.rowId(index) : null;
  });

  constructor() {
    this.keys.change.pipe(takeUntilDestroyed()).subscribe((index) => {
      this.active.set(index);
      this.reveal(index);
    });
    effect(() => {
      const values = untracked(this.values);
      const chosen = this.found().findIndex(({ value }) => values.includes(value));
      // During a search the first result is active, because the customer looks for another choice.
      const start = this.typed() ? 0 : Math.max(chosen, 0);
      this.keys.updateActiveItem(start);
      // The active choice is marked only for customers who use the keyboard.
      this.active.set(this.isTouched ? -1 : start);
    });
    effect(() => {
      const values = new Set(this.values());
      this.options().forEach((option) =>
        values.has(option.value) ? option.select(false) : option.deselect(false),
      );
    });
    afterRenderEffect(() => {
      this.found();
      this.rowHeight();
      untracked(() => this.reveal(this.keys.activeItemIndex ?? 0));
    });
    // This effect must come second: when it changes the height, the effect above runs again.
    afterRenderEffect(() => {
      this.windowWidth();
      this.sample();
      this.rowHeight.set(this.ruler()?.nativeElement.offsetHeight || USUAL_HEIGHT);
    });
  }

  /** Focuses the search field. After a touch it focuses the list, because the phone's keyboard would cover it. */
  ngAfterViewInit(): void {
    const start = (!this.isTouched && this.search()) || this.list();
    start.nativeElement.focus({ preventScroll: true });
  }

  protected retry(): void {
    this.tries.update((count) => count + 1);
    repeatedCalls.next();
  }

  protected rowId(index: number): string {
    return `${this.id()}-${this.start() + index}`;
  }

  protected handleKey(event: KeyboardEvent, isSearch = false): void {
    const { activeItemIndex } = this.keys;
    const picks = event.key === 'Enter' || (event.key === ' ' && !isSearch && !this.keys.isTyping());
    if (!picks) {
      if (!isSearch || SEARCH_MOVES.includes(event.key)) {
        this.keys.onKeydown(event);
      }
    } else if (activeItemIndex !== null && this.found()[activeItemIndex]) {
      event.preventDefault();
      this.picked.emit(this.found()[activeItemIndex].value);
    }
  }

  /** Scrolls only as far as needed to show the row. */
  private reveal(index: number): void {
    const content = this.content().nativeElement;
    const row = this.elements()[index - this.start()]?.nativeElement;
    const top = row?.offsetTop ?? index * this.rowHeight();
    const bottom = top + (row?.offsetHeight ?? this.rowHeight());
    content.scrollTop = Math.max(bottom - content.clientHeight, Math.min(top, content.scrollTop));
    this.scrolled.set(content.scrollTop);
  }
}

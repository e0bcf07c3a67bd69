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

/** Of longer lists only the rows near those in sight are in the page, all but a few of one height. */
const DRAWN_WHOLE = 50;
/** So many rows come and go at a time, and are ready on each side: a fling must not outrun them. */
const BLOCK = 10;
const USUAL_HEIGHT = 48;
/** The server is asked once the customer has stopped typing. */
const TYPING_PAUSE = 300;

/** The keys that move through the list while the customer types a search. */
const SEARCH_MOVES = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp'];

/** What an open select shows: its choices, under a field that searches them. */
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
  /** The list is on its way. */
  readonly isWaiting = input(false);
  /** It did not come, so far. */
  readonly lacksItems = input(false);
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
  /** What was to be shown did not come, so far. */
  protected readonly hasFailed = computed(
    () => this.answer() === 'failed' || (this.lacksItems() && !this.provider()),
  );
  /** Stands in the place of choices, or below the few that are known before a search. */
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
    return this.isWaiting() || (this.lookup() && !answer) ? 'Ricerca in corso…' : 'Nessun risultato';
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
  protected readonly isLong = computed(() => this.all().length > DRAWN_WHOLE);
  /** Gives the rows their height. The few that need more take it: one endless text must not stretch them all. */
  protected readonly sample = computed(() => (this.isLong() ? longLines(this.all()) : null));
  protected readonly start = computed(() => {
    const block = Math.floor(this.scrolled() / this.rowHeight() / BLOCK);
    return this.isLong() ? Math.max(0, block - 1) * BLOCK : 0;
  });
  protected readonly rows = computed(() => {
    const { innerHeight, innerWidth } = this.window.nativeWindow;
    // However the phone is turned.
    const inSight = Math.ceil(Math.max(innerHeight, innerWidth) / this.rowHeight());
    return this.isLong()
      ? this.found().slice(this.start(), this.start() + inSight + 3 * BLOCK)
      : this.found();
  });
  protected readonly activeId = computed(() => {
    const place = this.active() - this.start();
    return this.rows()[place] ? this.rowId(place) : null;
  });

  constructor() {
    this.keys.change.pipe(takeUntilDestroyed()).subscribe((index) => {
      this.active.set(index);
      this.reveal(index);
    });
    effect(() => {
      const values = untracked(this.values);
      const chosen = this.found().findIndex(({ value }) => values.includes(value));
      // Who searches looks for another one.
      const start = this.typed() ? 0 : Math.max(chosen, 0);
      this.keys.updateActiveItem(start);
      // After a touch no key has been pressed that the mark of the active choice could answer.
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
    // After the one above, which then runs again once the rows have their new height.
    afterRenderEffect(() => {
      this.windowWidth();
      this.sample();
      this.rowHeight.set(this.ruler()?.nativeElement.offsetHeight || USUAL_HEIGHT);
    });
  }

  /** After a touch the search waits to be tapped: the phone's keyboard would cover the list. */
  ngAfterViewInit(): void {
    const start = (!this.isTouched && this.search()) || this.list();
    start.nativeElement.focus({ preventScroll: true });
  }

  protected retry(): void {
    this.tries.update((count) => count + 1);
    repeatedCalls.next();
  }

  protected rowId(place: number): string {
    return `${this.id()}-${this.start() + place}`;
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

  /** Scrolls no further than it must. */
  private reveal(index: number): void {
    const content = this.content().nativeElement;
    const row = this.elements()[index - this.start()]?.nativeElement;
    const top = row?.offsetTop ?? index * this.rowHeight();
    const bottom = top + (row?.offsetHeight ?? this.rowHeight());
    content.scrollTop = Math.max(bottom - content.clientHeight, Math.min(top, content.scrollTop));
    this.scrolled.set(content.scrollTop);
  }
}

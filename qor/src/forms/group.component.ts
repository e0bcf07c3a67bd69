/*
 * Works out which sections, rows and cells of a form group are drawn, and which sections are
 * folded. The layout is first joined with the group's controls, then filtered by what is hidden
 * and by the container's mode. Positions from the first step survive the filter, so the set of
 * closed sections can refer to them while fields come and go. When the group reports failed
 * checks, the closed sections that hold an error are opened.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  forwardRef,
  inject,
  input,
  linkedSignal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { MatExpansionModule } from '@angular/material/expansion';
import { of } from 'rxjs';
import { QorGridModeProvider } from '../grid/grid-mode-provider';
import { QorControlRenderer } from './control-renderer';
import { QorFormControl } from './form-control';
import { QorFormGroup } from './form-group';
import { childrenOf } from './form-state';

/** Draws the sections, rows and visible controls of a group. */
@Component({
  selector: 'qor-group',
  imports: [MatExpansionModule, NgTemplateOutlet, QorControlRenderer, forwardRef(() => QorGroup)],
  templateUrl: './group.component.html',
  styleUrl: './group.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorGroup {
  readonly group = input.required<QorFormGroup>();

  /**
   * Stays null without a container around the group. The filter then looks for the class
   * `vyx-null-ho`, so a cell marked `vyx-xs-ho` is still drawn.
   */
  private readonly mode = toSignal(
    inject(QorGridModeProvider, { optional: true })?.responsiveMode$ ?? of(null),
  );

  /**
   * Sections, rows and cells keep their index, so that the others aren't drawn again when a field is shown or hidden.
   */
  private readonly allSections = computed(() =>
    (this.group().layout?.sections ?? []).map(({ rows, ...section }, index) => ({
      ...section,
      index,
      rows: rows.map((cells, row) => ({
        index: row,
        cells: cells.map(({ path, classes }, cell) => {
          const control = this.group().get(path);
          return {
            index: cell,
            classes:
              control instanceof QorFormControl
                ? `${classes} ${control.options.controlClass ?? ''}`
                : classes,
            control: control instanceof QorFormControl ? control : null,
            group: control instanceof QorFormGroup ? control : null,
          };
        }),
      })),
    })),
  );

  /** Without hidden controls, without cells that are hidden at this width, and without empty rows and sections. */
  protected readonly sections = computed(() =>
    this.allSections()
      .map((section) => ({
        ...section,
        rows: section.rows
          .map(({ index, cells }) => ({
            index,
            cells: cells.filter(
              ({ classes, control, group }) =>
                !classes.includes(`vyx-${this.mode()}-ho`) &&
                (control ? !control.hidden() : isVisible(group)),
            ),
          }))
          .filter(({ cells }) => cells.length),
      }))
      .filter(({ rows }) => rows.length),
  );

  /**
   * Starts again from `startsClosed` when the layout or the group changes, which drops what the
   * customer has folded. Hiding a field changes only `sections`, so the folds stay. With sections
   * 0 and 2 starting closed, the set is {0, 2}.
   */
  protected readonly closed = linkedSignal<ReadonlySet<number>>(
    () => new Set(this.allSections().flatMap(({ index, startsClosed }) => (startsClosed ? index : []))),
  );

  constructor() {
    // Only the group and its failed checks may trigger this. If `sections` were tracked too, each
    // field shown or hidden would open sections again that the customer has closed.
    effect(() => {
      if (this.group().failedChecks()) {
        untracked(() => this.openInvalidSections());
      }
    });
  }

  /**
   * Builds a new set, because a signal compares by reference and would not notice a change inside
   * the old one.
   */
  protected fold(index: number, isClosed: boolean): void {
    this.closed.update((closed) => {
      const others = [...closed].filter((other) => other !== index);
      return new Set(isClosed ? [...others, index] : others);
    });
  }

  /** The customer can't see an error in a closed section. */
  private openInvalidSections(): void {
    // Reads the filtered sections, so an invalid control that is hidden opens nothing. A nested
    // group counts as invalid through its own controls.
    this.sections()
      .filter(({ rows }) =>
        rows.some(({ cells }) => cells.some((cell) => (cell.control ?? cell.group)?.invalid)),
      )
      .forEach(({ index }) => this.fold(index, false));
  }
}

/**
 * A group is visible as soon as one control at any depth is; otherwise its cell goes, and an
 * emptied row with it.
 */
function isVisible(control: AbstractControl | null): boolean {
  return control instanceof QorFormControl ? !control.hidden() : childrenOf(control).some(isVisible);
}

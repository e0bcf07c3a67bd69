import { Signal, computed, linkedSignal, signal } from '@angular/core';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { RequestSubjects } from './request-subjects';

/** A panel of the form, in the order of the screen. */
export type FormSection =
  | { kind: 'subjects'; title: string; control: QorFormControl; subjects: RequestSubjects }
  | { kind: 'fields'; title: string; control: QorFormGroup }
  | { kind: 'reading' | 'uploads'; title: string; control?: undefined };

/** The panels of a form, and which of them is current and open. */
export class FormSections {
  /** At first the first panel with something to fill in. If there are only documents, the first panel. */
  readonly current = linkedSignal(() => this.all().find(({ control }) => control) ?? this.all().at(0));
  /** True if the customer has closed the current panel. */
  private readonly isFolded = linkedSignal({ source: this.current, computation: () => false });
  /** Counts how often the form was not sent because something is wrong or missing. */
  readonly failedChecks = signal(0);

  private readonly index = computed(() => {
    const current = this.current();
    return current ? this.all().indexOf(current) : 0;
  });
  /** The number of steps. The panel with documents to read is none. */
  readonly steps = computed(() => this.all().filter(({ kind }) => kind !== 'reading').length);
  readonly isFirst = computed(() => this.index() <= 0);
  readonly isLast = computed(() => this.index() >= this.steps() - 1);

  constructor(readonly all: Signal<readonly FormSection[]>) {}

  isOpen(section: FormSection): boolean {
    return section === this.current() && !this.isFolded();
  }

  open(section: FormSection | undefined): void {
    if (section) {
      this.current.set(section);
      this.isFolded.set(false);
    }
  }

  fold(section: FormSection): void {
    if (section === this.current()) {
      this.isFolded.set(true);
    }
  }

  next(): void {
    const current = this.current();
    if (current?.control?.invalid) {
      current.control.markAllAsTouched();
      this.openFirstError((section) => section === current);
    } else {
      this.go(1);
    }
  }

  previous(): void {
    this.go(-1);
  }

  /** Opens the first panel with an error, because errors in a closed panel can't be seen. */
  openFirstError(
    isWrong: (section: FormSection) => boolean = ({ control }) => Boolean(control?.invalid),
  ): void {
    this.open(this.all().find(isWrong));
    this.failedChecks.update((count) => count + 1);
  }

  private go(steps: number): void {
    this.open(this.all()[this.index() + steps]);
  }
}

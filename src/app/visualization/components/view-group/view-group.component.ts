/*
 * Looks up a group by its id in the store and renders one app-view for each of its view ids. Each
 * list of groups from the store goes through show, which announces the title and then sets the
 * signal that the template reads. The views are told that they are in a group and emit no title,
 * so the group's label stands for them all.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ErrorHandler,
  OnDestroy,
  OnInit,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { resetCurrentTitle, setCurrentTitle } from '../../../navigation/store/navigation.actions';
import { ViewGroup } from '../../models/view-config';
import { getViewGroups } from '../../store/visualization.store';
import { ViewComponent } from '../view/view.component';

/** Shows the views of a group one below the other, under the group's title. */
@Component({
  selector: 'app-view-group',
  imports: [ViewComponent],
  template: `
    @for (viewId of views(); track $index) {
      <app-view
        [viewId]="viewId"
        [isInViewGroup]="true"
        [externalFornituraSelector]="externalFornituraSelector()"
        [fornituraUtilityConstraint]="fornituraUtilityConstraint()"
      />
    }
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewGroupComponent implements OnInit, OnDestroy {
  readonly viewGroupId = input.required<string>();
  readonly suppressTitle = input(false);
  readonly externalFornituraSelector = input<boolean>();
  readonly fornituraUtilityConstraint = input<ReadonlySet<string>>();
  readonly title = output<string>();

  protected readonly views = signal<string[]>([]);

  private readonly store = inject(Store);
  private readonly errors = inject(ErrorHandler);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Subscribes here and not in the constructor, because show reads the required input viewGroupId,
   * which has no value that early.
   */
  ngOnInit(): void {
    // Because show runs inside tap, an error that it throws becomes an error of the stream and
    // reaches the ErrorHandler. The subscription has ended after that.
    this.store
      .select(getViewGroups)
      .pipe(
        tap((groups) => this.show(groups)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ error: (error: unknown) => this.errors.handleError(error) });
  }

  ngOnDestroy(): void {
    this.store.dispatch(resetCurrentTitle());
  }

  private show(groups: ViewGroup[]): void {
    const group = groups.find(({ viewGroupId }) => viewGroupId === this.viewGroupId());
    // An unknown id is an error, whereas a group with an empty list of views is valid and shows
    // nothing.
    if (!group) {
      throw new Error(`ViewGroup configuration for viewGroupId '${this.viewGroupId()}' not found`);
    }
    // The label goes to the parent and to the toolbar, or to neither.
    if (!this.suppressTitle()) {
      this.title.emit(group.label);
      this.store.dispatch(setCurrentTitle({ currentTitle: group.label }));
    }
    // The views are created with the next rendering, so a title that a widget sets comes after the
    // group's and replaces it.
    this.views.set(group.views);
  }
}

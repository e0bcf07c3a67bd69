/*
 * Turns a view id into a live widget. A change of the inputs starts a chain: the view's
 * configuration is found in the store, the class is loaded through the registry, and the widget is
 * created at the view host and given its values. An unknown view id or widget name ends the chain
 * with an error, while a script that fails to load sets hasFailed, for which the template shows
 * the load state. That component gets this view itself, with its hasFailed, isLoading and reload.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ComponentRef,
  ErrorHandler,
  OnChanges,
  OnDestroy,
  Type,
  computed,
  inject,
  input,
  output,
  reflectComponentType,
  signal,
  viewChild,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, Subscription, catchError, from, of, switchMap, tap } from 'rxjs';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { Loaded } from '@vesk-common/loading/loaded';
import { Serializr } from '@vesk-common/page/serializr';
import { resetCurrentTitle } from '../../../navigation/store/navigation.actions';
import { ViewHostDirective } from '../../directives/view-host.directive';
import { WidgetLoader } from '../../../components/widget';
import { WIDGET_REGISTRY } from '../../entry-components';
import { ComponentDescriptor, ViewConfig } from '../../models/view-config';
import { getViewConfigs } from '../../store/visualization.store';

/** Shows the widget that a view names, with the values that the view gives its inputs. */
@Component({
  selector: 'app-view',
  imports: [LoadStateComponent, ViewHostDirective],
  template: `
    <div class="app-widget-container" [class.full-height]="isFullHeight()">
      <ng-container appViewHost />
      @if (hasFailed()) {
        <zel-load-state [line]="isInViewGroup()" [of]="this" />
      }
    </div>
  `,
  styleUrl: './view.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewComponent implements Loaded, OnChanges, OnDestroy {
  readonly viewId = input.required<string>();
  readonly isInViewGroup = input(false);
  readonly externalFornituraSelector = input<boolean>();
  readonly fornituraUtilityConstraint = input<ReadonlySet<string>>();
  readonly title = output<string>();

  /** True if the script of the widget did not load. */
  readonly hasFailed = signal(false);
  /**
   * True from a call of reload until the class is there or has failed again. The first load leaves
   * it false.
   */
  readonly isLoading = signal(false);

  /**
   * False until show has stored a configuration.
   */
  protected readonly isFullHeight = computed(() => Boolean(this.viewConfig()?.fullHeight));

  private readonly store = inject(Store);
  private readonly errors = inject(ErrorHandler);
  private readonly entryComponents = inject(WIDGET_REGISTRY);
  /**
   * Read after the loader's promise has resolved. During the first ngOnChanges the template isn't
   * rendered yet, and a required query without a result throws.
   */
  private readonly viewHost = viewChild.required(ViewHostDirective);
  private readonly viewConfig = signal<ViewConfig | undefined>(undefined);
  private mounting?: Subscription;

  /** Creates a new widget for new inputs, because a widget gets its inputs only once. */
  ngOnChanges(): void {
    // Otherwise an older load that ends late would put its widget in place of the new one.
    this.mounting?.unsubscribe();
    // A new list of configurations also creates the widget anew, and switchMap drops a load that
    // is under way. What findView or show throws arrives in the error callback, and the view then
    // waits for the next ngOnChanges.
    this.mounting = this.store
      .select(getViewConfigs)
      .pipe(switchMap((views) => this.show(this.findView(views))))
      .subscribe({ error: (error: unknown) => this.errors.handleError(error) });
  }

  /**
   * Repeats the load with the same inputs. Meanwhile hasFailed stays true, so the load state
   * remains on the page until there is a result.
   */
  reload(): void {
    this.isLoading.set(true);
    this.ngOnChanges();
  }

  ngOnDestroy(): void {
    // Without this, a load that ends later would still try to create a widget in the destroyed
    // view.
    this.mounting?.unsubscribe();
    this.store.dispatch(resetCurrentTitle());
  }

  /**
   * The first match counts if an id occurs twice.
   */
  private findView(views: ViewConfig[]): ViewConfig {
    const view = views.find(({ viewId }) => viewId === this.viewId());
    if (!view) {
      throw new Error(`View configuration for viewId '${this.viewId()}' not found`);
    }
    return view;
  }

  /** Emits the title before it creates the widget, because the widget may set another title. */
  private show(view: ViewConfig): Observable<unknown> {
    // Comes first, so that an unknown name throws before the height or the title changes.
    const loadType = this.getComponentType(view.component.componentTypeName);
    this.viewConfig.set(view);
    if (!this.isInViewGroup()) {
      this.title.emit(view.label);
    }
    // The catchError covers the loading alone. An error while the widget is created arises after
    // it, in tap, and so goes on to the subscriber in ngOnChanges.
    return from(loadType()).pipe(
      catchError((error: unknown) => {
        this.errors.handleError(error);
        // The null stands for a failed load and lets the outer stream go on, so that a later list
        // of views can still bring a widget.
        return of(null);
      }),
      tap((type) => {
        this.isLoading.set(false);
        this.hasFailed.set(!type);
        if (type) {
          this.mountComponent(type, view.component);
        }
      }),
    );
  }

  private getComponentType(componentTypeName: string): WidgetLoader {
    // Inherited names don't count: 'toString' is found on any plain object but is no widget.
    if (!Object.hasOwn(this.entryComponents, componentTypeName)) {
      throw new Error(`Entry component of type '${componentTypeName}' not found`);
    }
    return this.entryComponents[componentTypeName];
  }

  /**
   * Clearing destroys the previous widget, so the host holds one at most. The inputs are set right
   * after creation and before the first change detection, so the widget can read them in ngOnInit
   * but not in its constructor.
   */
  private mountComponent(type: Type<unknown>, descriptor: ComponentDescriptor): void {
    const { viewContainerRef } = this.viewHost();
    viewContainerRef.clear();
    this.bindInputs(viewContainerRef.createComponent(type), descriptor);
  }

  private bindInputs(widget: ComponentRef<unknown>, descriptor: ComponentDescriptor): void {
    // The template name is the public name of an input, which setInput expects, even if the field
    // in the class is called something else.
    const declared = reflectComponentType(widget.componentType)?.inputs.map(
      ({ templateName }) => templateName,
    );
    // The descriptor's values come last and win if they repeat one of the first two names. An
    // empty object in bindingInputs counts as present, so the Base64 text is then not read.
    const values: Record<string, unknown> = {
      externalFornituraSelector: this.externalFornituraSelector(),
      fornituraUtilityConstraint: this.fornituraUtilityConstraint(),
      ...(descriptor.bindingInputs ?? Serializr.fromJson(descriptor.bindingInputsBase64, { b64: true })),
    };
    // Both fornitura values are offered to every widget, and the filter drops them for one that
    // doesn't declare them. An undefined value is passed on too and replaces the default of a
    // declared input.
    Object.entries(values)
      .filter(([name]) => declared?.includes(name))
      .forEach(([name, value]) => widget.setInput(name, value));
  }
}

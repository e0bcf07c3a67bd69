import { ChangeDetectionStrategy, Component, ErrorHandler, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Routes, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Store, StoreModule } from '@ngrx/store';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { NavItem } from '../navigation/models/nav-item';
import { NAV_ITEMS } from '../navigation/models/nav-items';
import { STORE_NAVIGATION, getCurrentTitle, navigationReducer } from '../navigation/store/navigation.store';
import { NavItemComponent } from './components/nav-item/nav-item.component';
import { ViewGroupComponent } from './components/view-group/view-group.component';
import { WIDGET_REGISTRY } from './entry-components';
import { VIEW_CONFIGS } from './models/view-configs';
import { ViewConfig, ViewGroup } from './models/view-config';
import { VIEW_GROUPS } from './models/view-groups';
import { loadViewConfigsSuccess } from './store/view-configs.actions';
import { loadViewGroupsSuccess } from './store/view-groups.actions';
import { STORE_VISUALIZATION, reducers } from './store/visualization.store';

/** Shows the values of its inputs. */
@Component({
  selector: 'app-probe',
  hostDirectives: [QorResponsiveContainer],
  template: '{{ detailUrl() }} {{ supply() }} {{ services() }}',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ProbeComponent {
  readonly detailUrl = input<string>();
  readonly externalFornituraSelector = input<boolean | undefined>(true);
  readonly fornituraUtilityConstraint = input<ReadonlySet<string>>();

  protected supply = () => String(this.externalFornituraSelector());
  protected services = () => [...(this.fornituraUtilityConstraint() ?? [])].join('+');
}

const nodePages = (items: NavItem[]): Routes =>
  items.map(({ ID, children }) => ({
    path: String(ID),
    component: NavItemComponent,
    children: nodePages(children ?? []),
  }));

describe('the pages of the navigation tree', () => {
  let store: Store;
  let width = 390;

  beforeEach(() => {
    vi.spyOn(Element.prototype, 'clientWidth', 'get').mockImplementation(function (this: Element) {
      return this.isConnected ? width : 0;
    });
  });
  afterEach(() => vi.restoreAllMocks());

  const setUp = (viewConfigs: ViewConfig[], viewGroups: ViewGroup[]) => {
    const names = VIEW_CONFIGS.map(({ component }) => component.componentTypeName);
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        StoreModule.forFeature(STORE_NAVIGATION, navigationReducer),
        StoreModule.forFeature(STORE_VISUALIZATION, reducers),
      ],
      providers: [
        provideRouter(nodePages(NAV_ITEMS)),
        { provide: WIDGET_REGISTRY, useValue: Object.fromEntries(names.map((name) => [name, probe])) },
      ],
    });
    store = TestBed.inject(Store);
    store.dispatch(loadViewConfigsSuccess({ viewConfigs }));
    store.dispatch(loadViewGroupsSuccess({ viewGroups }));
  };
  const probe = async () => ProbeComponent;
  const title = () => store.selectSignal(getCurrentTitle)();

  /** The widgets on the screen and the title, after a navigation. */
  const open = async (harness: RouterTestingHarness, url: string) => {
    await harness.navigateByUrl(url);
    await harness.fixture.whenStable();
    const widgets = [...harness.fixture.nativeElement.querySelectorAll('app-probe')] as HTMLElement[];
    return { widgets, texts: widgets.map(({ textContent }) => textContent.trim()), title: title() };
  };

  it('keep their widgets while the pages below them are open', async () => {
    setUp(VIEW_CONFIGS, VIEW_GROUPS);
    const harness = await RouterTestingHarness.create();
    const list = await open(harness, '/2?from=link#top');
    expect(list).toMatchObject({ texts: ['/2/19 false EE+GAS'], title: 'Bollette' });

    const bill = await open(harness, '/2/19');
    expect(bill).toMatchObject({ texts: ['false EE+GAS'], title: 'Dettaglio Bolletta' });

    const again = await open(harness, '/2');
    expect(again.widgets).toEqual(list.widgets);
    expect(again.title).toBe('Bollette');
  });

  it('open directly at any depth, with the services of the node', async () => {
    setUp(VIEW_CONFIGS, VIEW_GROUPS);
    const harness = await RouterTestingHarness.create();
    expect(await open(harness, '/20/21/25')).toMatchObject({
      texts: ['true GAS'],
      title: 'Storico Autoletture',
    });
    expect(await open(harness, '/20/21')).toMatchObject({
      texts: ['true EE+GAS', 'true EE+GAS'],
      title: 'Dettaglio Fornitura',
    });
    expect(await open(harness, '/13')).toMatchObject({ title: 'Profilo' });
  });

  it('measure their widgets again if the phone was turned while a child page was open', async () => {
    width = 800;
    setUp(VIEW_CONFIGS, VIEW_GROUPS);
    const harness = await RouterTestingHarness.create();
    await open(harness, '/2/19');
    const list = await open(harness, '/2');
    expect(list.widgets[0].className).toBe('vyx-c-xs vyx-c-sm vyx-c-md');

    await open(harness, '/2/19');
    width = 390;
    const turned = await open(harness, '/2');
    expect(turned.widgets[0].className).toBe('vyx-c-xs');
  });

  it('show their other widgets if a view or a widget is missing, and report the error', async () => {
    const view = (viewId: string, component: Partial<ViewConfig['component']>): ViewConfig => ({
      viewId,
      label: viewId,
      component: { descriptorId: viewId, componentTypeName: 'ProfileComponent', ...component },
    });
    const packed = btoa(
      JSON.stringify({ detailUrl: '/packed', unknown: 1, externalFornituraSelector: false }),
    );
    const views = ['packed', 'lost', 'toString', 'broken'];
    setUp(
      [
        view('packed', { bindingInputsBase64: packed }),
        view('toString', { componentTypeName: 'toString' }),
        view('broken', { bindingInputsBase64: '%' }),
      ],
      [{ viewGroupId: 'home', label: 'Home', views }],
    );
    const reported: string[] = [];
    TestBed.inject(ErrorHandler).handleError = ({ message }) => reported.push(message);
    const fixture = TestBed.createComponent(ViewGroupComponent);
    fixture.componentRef.setInput('viewGroupId', 'home');
    fixture.componentRef.setInput('suppressTitle', true);
    await fixture.whenStable();

    const texts = [...fixture.nativeElement.querySelectorAll('app-probe')].map(({ textContent }) =>
      textContent.trim(),
    );
    expect(texts).toEqual(['/packed false', 'undefined']);
    expect(reported).toEqual([
      "View configuration for viewId 'lost' not found",
      "Entry component of type 'toString' not found",
    ]);
    expect(title()).toBeNull();
  });
});

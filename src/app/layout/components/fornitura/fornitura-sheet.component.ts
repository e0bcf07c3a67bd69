import { CdkVirtualScrollViewport, ScrollingModule } from '@angular/cdk/scrolling';
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  Injector,
  Signal,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheet, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MatRippleModule } from '@angular/material/core';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIconModule } from '@angular/material/icon';
import { MatInputModule } from '@angular/material/input';
import { Store } from '@ngrx/store';
import { take } from 'rxjs';
import { EmptyStateComponent } from '@vesk-common/empty-state/empty-state.component';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { Loaded } from '@vesk-common/loading/loaded';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ClearFornitura, UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { getGlobalFornitura } from '@vesk-front/front-store-state';
import { textHeight } from '../../../components/common/text-height';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';
import { POINT_LABELS, SupplyRow, searchSupplies, toSupplySelection } from './supply-row';

/** Number of supplies from which there is a search field. */
const SEARCH_FROM = 5;

interface Supplies {
  rows: Signal<SupplyRow[]>;
  /** Tells whether the rows are loading or have failed to load. */
  loaded: Loaded;
}

/** A sheet in which the customer chooses the current supply of the app. */
@Component({
  selector: 'app-fornitura-sheet',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatFormFieldModule,
    MatIconModule,
    MatInputModule,
    MatRippleModule,
    ScrollingModule,
    VeskAppIconComponent,
  ],
  templateUrl: './fornitura-sheet.component.html',
  styleUrl: './fornitura-sheet.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FornituraSheetComponent implements AfterViewInit {
  private readonly store = inject(Store);
  private readonly sheet = inject(MatBottomSheetRef);
  private readonly injector = inject(Injector);
  private readonly viewport = viewChild.required(CdkVirtualScrollViewport);

  protected readonly supplies = inject<Supplies>(MAT_BOTTOM_SHEET_DATA);
  protected readonly showIDSede = inject(APP_CONFIG).showIdSede;
  protected readonly hasSearch = computed(() => this.supplies.rows().length >= SEARCH_FROM);
  protected readonly rowHeight = textHeight(100);

  private readonly global = this.store.selectSignal(getGlobalFornitura);
  private readonly search = signal('');

  protected readonly currentIdRigaContratto = computed(() => this.global().idRigaContratto);
  protected readonly filteredContratti = computed(() => searchSupplies(this.supplies.rows(), this.search()));
  /** Rows that are read again keep their elements, because the browser scrolls along with an element that moves. */
  protected readonly byIndex = (index: number) => index;

  constructor() {
    // The height of the list changes with its rows, and the viewport has to measure it again.
    afterRenderEffect(() => {
      this.filteredContratti();
      this.viewport().checkViewportSize();
    });
  }

  ngAfterViewInit(): void {
    // The list can scroll only when its first rows are on the page.
    this.viewport()
      .renderedRangeStream.pipe(take(1))
      .subscribe(() => afterNextRender(() => this.scrollToCurrent(), { injector: this.injector }));
  }

  protected handleSearch(text: string): void {
    this.search.set(text);
    this.viewport().scrollToIndex(0);
  }

  protected selectFornitura(row: SupplyRow): void {
    this.store.dispatch(new ClearFornitura('local'));
    if (row.idrigaContratto !== this.currentIdRigaContratto()) {
      this.store.dispatch(new UseFornitura(toSupplySelection(row, this.showIDSede), 'global'));
    }
    this.sheet.dismiss();
  }

  private scrollToCurrent(): void {
    const isCurrent = ({ idrigaContratto }: SupplyRow) => idrigaContratto === this.currentIdRigaContratto();
    this.viewport().scrollToIndex(this.filteredContratti().findIndex(isCurrent));
  }

  /** Tells supplies at the same address apart. */
  protected identifier({ codUtility, codicePunto, idsede }: SupplyRow): string {
    return this.showIDSede ? `ID Sede: ${idsede}` : `${POINT_LABELS[codUtility] ?? ''}: ${codicePunto ?? ''}`;
  }
}

export function openFornituraSheet(injector: Injector, supplies: Supplies): void {
  // The dialog gets the focus, because with the focus in the search field the phone's keyboard would cover the list.
  injector.get(MatBottomSheet).open(FornituraSheetComponent, {
    data: supplies,
    ariaLabel: 'Forniture',
    autoFocus: 'dialog',
  });
}

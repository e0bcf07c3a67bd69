import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { RestoreSelections, getSelections } from '@dalo/store/selections';
import { uuidv4 } from '@vesk-common/utils/uuidv4';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';
import { HistoryEntry, NavigateOptions } from '../models/history';
import { setCurrentTitle } from '../store/navigation.actions';
import { getCurrentTitle } from '../store/navigation.store';
import { PageRecords } from './page-records.service';

/** Two taps on the back button within this time, in milliseconds, count as one. */
const DOUBLE_TAP = 400;

/** Gives a text, so that the store emits only when the content changes. */
function writeEntry(state: object): string {
  return JSON.stringify({
    selections: getSelections(state),
    title: getCurrentTitle(state),
  } satisfies HistoryEntry);
}

/**
 * Pages depend on selections that are not in their address. This service therefore records the selections and the title
 * of each page while it is shown. It restores them when the customer goes back to the page or reloads it.
 */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly location = inject(Location);
  private readonly records = inject(PageRecords);

  /** Tells navigations of this start from earlier ones, because the router's ids begin at 1 with each start. */
  private readonly run = uuidv4();
  private readonly entry = this.store.selectSignal(writeEntry);
  private lastStep = -DOUBLE_TAP;
  private current?: { page: string; data?: unknown };

  constructor() {
    this.store.select(writeEntry).subscribe(() => this.save());
  }

  navigateByUrl(url: string, options?: NavigateOptions, replaceUrl = false): void {
    void this.router.navigateByUrl(url, { replaceUrl, state: { options } });
  }

  /** Called at the start of each navigation. */
  pushState(eventId: number, options?: NavigateOptions): void {
    this.markNavigation();
    // From here on, selections belong to the new page.
    this.current = undefined;
    options?.actions?.pre?.();
    this.current = { page: `${this.run}/${eventId}`, data: options?.data };
    this.save();
    this.useFornitura(options?.fornitura);
    options?.actions?.post?.();
  }

  /** Called when a navigation returns to a page, with the navigation id in the page's history entry. */
  popState(eventId: number): void {
    const page = `${this.router.currentNavigation()?.extras.state?.['run']}/${eventId}`;
    const record = this.records.read(page);
    if (record) {
      const { selections, title } = JSON.parse(record) as HistoryEntry;
      this.current = { page };
      this.store.dispatch(new RestoreSelections(selections));
      this.store.dispatch(setCurrentTitle({ currentTitle: title }));
    }
  }

  getState(): unknown {
    return this.current?.data;
  }

  back(): void {
    const now = performance.now();
    if (now - this.lastStep > DOUBLE_TAP) {
      this.lastStep = now;
      this.location.back();
    }
  }

  private save(): void {
    if (this.current) {
      this.records.write(this.current.page, this.entry());
    }
  }

  private useFornitura({ global, local }: Partial<FornituraState> = {}): void {
    if (global) {
      this.store.dispatch(new UseFornitura(global, 'global'));
    }
    if (local) {
      this.store.dispatch(new UseFornitura(local, 'local'));
    }
  }

  /**
   * Replaces the options in the state that the browser stores with the history entry. It can't store their functions,
   * and a return to the page would apply them again over later selections.
   */
  private markNavigation(): void {
    const extras = this.router.currentNavigation()?.extras;
    if (extras) {
      extras.state = { run: this.run };
    }
  }
}

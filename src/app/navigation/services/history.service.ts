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

/** A finger that taps twice by mistake does so within this time, in milliseconds. */
const DOUBLE_TAP = 400;

/** As a text, which changes only with what it says. */
function writeEntry(state: object): string {
  return JSON.stringify({
    selections: getSelections(state),
    title: getCurrentTitle(state),
  } satisfies HistoryEntry);
}

/**
 * What is selected is in no address, yet pages depend on it. Each navigation therefore begins a record of
 * selections and title, which follows them while the page is shown. Going back restores it, and so does a reload.
 */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly location = inject(Location);
  private readonly records = inject(PageRecords);

  /** Navigation ids begin anew with each start, while the browser keeps its entries: this tells them apart. */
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

  /** For the start of every navigation. */
  pushState(eventId: number, options?: NavigateOptions): void {
    this.markNavigation();
    // What is selected from here on belongs to the page that opens.
    this.current = undefined;
    options?.actions?.pre?.();
    this.current = { page: `${this.run}/${eventId}`, data: options?.data };
    this.save();
    this.useFornitura(options?.fornitura);
    options?.actions?.post?.();
  }

  /** For a navigation that returns to a page, with the id that the page's entry keeps. */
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

  /** One step for two quick taps. */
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
   * What the browser will keep with the page: the mark of this run, and not the options. They hold functions,
   * which it can't store, and a return to the page would apply them again over what was chosen since.
   */
  private markNavigation(): void {
    const extras = this.router.currentNavigation()?.extras;
    if (extras) {
      extras.state = { run: this.run };
    }
  }
}

import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { stateObservableValue } from '@vesk-common/state-utils';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';
import { getFornitura } from '@vesk-front/front-store-state';
import { HistoryEntry, NavigateOptions } from '../models/history';
import { setCurrentTitle } from '../store/navigation.actions';
import { getCurrentTitle } from '../store/navigation.store';

/**
 * The current supply is in no address, yet pages depend on it. Each navigation therefore leaves a record
 * of supply and title, and going back restores those of the page that is shown again.
 */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly location = inject(Location);

  /** Navigation ids begin anew with each start, while the browser keeps its entries: this tells them apart. */
  private readonly run = crypto.randomUUID();
  private readonly entries = new Map<number, HistoryEntry>();
  private current?: HistoryEntry;

  navigateByUrl(url: string, options?: NavigateOptions): void {
    void this.router.navigateByUrl(url, { state: { options } });
  }

  /** For the start of every navigation. */
  pushState(eventId: number, options?: NavigateOptions): void {
    this.markNavigation();
    options?.actions?.pre?.();

    const { local, global } = stateObservableValue(this.store.select(getFornitura));
    const title = stateObservableValue(this.store.select(getCurrentTitle));
    this.current = { local, global, data: options?.data, title };
    this.entries.set(eventId, this.current);

    if (options?.fornitura) {
      this.replaceState(options.fornitura);
      this.useFornitura(options.fornitura);
    }
    options?.actions?.post?.();
  }

  /** For a navigation that returns to a page, with the id that the page's entry keeps. */
  popState(eventId: number): void {
    const entry = this.navigationState()?.['run'] === this.run ? this.entries.get(eventId) : undefined;
    if (entry) {
      this.current = entry;
      this.useFornitura(entry);
      this.store.dispatch(setCurrentTitle({ currentTitle: entry.title }));
    }
  }

  /** Changes what a later return to the current page restores. */
  replaceState({ local, global }: { [side in keyof FornituraState]?: FornituraState[side] | null }): void {
    if (this.current) {
      this.current.local = local ?? this.current.local;
      this.current.global = global ?? this.current.global;
    }
  }

  getState(): unknown {
    return this.current?.data;
  }

  back(): void {
    this.location.back();
  }

  private useFornitura({ global, local }: Partial<FornituraState>): void {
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

  private navigationState(): Record<string, unknown> | undefined {
    return this.router.currentNavigation()?.extras.state;
  }
}

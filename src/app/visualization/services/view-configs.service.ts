import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { VIEW_CONFIGS } from '../models/view-configs';
import { ViewConfig } from '../models/view-config';

/** Gives the views to the store. They are constants, so there is no server call. */
@Injectable({ providedIn: 'root' })
export class ViewConfigsService {
  getAll(): Observable<ViewConfig[]> {
    return of(VIEW_CONFIGS);
  }
}

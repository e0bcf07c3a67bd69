import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { VIEW_CONFIGS } from '../models/view-configs';
import { ViewConfig } from '../models/view-config';

@Injectable({ providedIn: 'root' })
export class ViewConfigsService {
  getAll(): Observable<ViewConfig[]> {
    return of(VIEW_CONFIGS);
  }
}

import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { VIEW_GROUPS } from '../models/view-groups';
import { ViewGroup } from '../models/view-config';

@Injectable({ providedIn: 'root' })
export class ViewGroupsService {
  getAll(): Observable<ViewGroup[]> {
    return of(VIEW_GROUPS);
  }
}

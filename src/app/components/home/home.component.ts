import { ChangeDetectionStrategy, Component, OnInit, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ClearFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { setCurrentNavItem } from '../../navigation/store/navigation.actions';
import { ViewGroupComponent } from '../../visualization/components/view-group/view-group.component';

@Component({
  selector: 'app-home',
  imports: [ViewGroupComponent],
  template: '<app-view-group viewGroupId="home" [suppressTitle]="true" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeComponent implements OnInit {
  private readonly store = inject(Store);

  ngOnInit(): void {
    this.store.dispatch(new ClearFornitura());
    this.store.dispatch(setCurrentNavItem({ currentNavItemID: 0 }));
  }
}

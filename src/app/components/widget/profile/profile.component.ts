import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InfoProfiloComponent } from '@vesk-front/profilo/components/info-profilo/info-profilo.component';

/** The page "Profilo". */
@Component({
  selector: 'app-profile-page',
  imports: [InfoProfiloComponent],
  template: '<zel-info-profilo />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileComponent {}

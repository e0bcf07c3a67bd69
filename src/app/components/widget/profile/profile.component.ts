import { ChangeDetectionStrategy, Component, OnInit, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { InfoProfiloComponent } from '@vesk-front/profilo/components/info-profilo/info-profilo.component';
import { privacyLinks } from '@vesk-front/profilo/models/privacy-config';
import { setCurrentTitle } from '../../../navigation/store/navigation.actions';

/** The page "Profilo". */
@Component({
  selector: 'app-profile-page',
  imports: [InfoProfiloComponent],
  template: '<zel-info-profilo [fieldsConfig]="fieldsConfig" [privacyConfig]="privacyConfig" />',
  host: { class: 'app-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileComponent implements OnInit {
  protected readonly fieldsConfig = {
    email: { visible: true },
    cellulare: { visible: true },
    telefono1: { visible: true },
    telefono2: { visible: true },
    fax: { visible: true },
  };
  protected readonly privacyConfig = privacyLinks(inject(APP_CONFIG));

  private readonly store = inject(Store);

  ngOnInit(): void {
    this.store.dispatch(setCurrentTitle({ currentTitle: 'Profilo' }));
  }
}

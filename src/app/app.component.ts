import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AppLayoutModule } from './layout/app-layout.module';

@Component({
  selector: 'app-root',
  imports: [AppLayoutModule],
  template: `
    <div class="app-component-root">
      <app-layout [layout]="layout" />
    </div>
  `,
  styles: ':host, .app-component-root { display: block; height: 100% }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppComponent {
  protected readonly layout = inject(APP_CONFIG).layoutType;
}

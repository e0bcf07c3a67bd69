import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { EMPTY, catchError, of } from 'rxjs';
import { JwtInterceptor } from '@dalo/jwt/jwt.interceptor';
import { SharedLogin } from '@vesk-common/auth/store/auth.actions';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { addLinkActions } from '@vesk-common/page/link-payload';
import { OfflinePage } from '../../offline/offline-page.service';

/** Shows another site of the retailer in a frame, and signs the customer in there. */
@Component({
  selector: 'app-external',
  template: `
    @if (secureUrl(); as address) {
      <iframe title="Pagina esterna" [src]="address"></iframe>
    }
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExternalComponent implements OnInit {
  readonly url = input<string>();

  protected readonly secureUrl = signal<SafeResourceUrl | undefined>(undefined);

  private readonly trustedOrigins = inject(APP_CONFIG).trustedOrigins ?? [];
  private readonly jwt = inject(JwtInterceptor);
  private readonly offline = inject(OfflinePage);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    const url = this.url();
    if (url && this.trustedOrigins.includes(originOf(url))) {
      this.jwt
        .switchMapToken(({ state }) => of(state.access))
        .pipe(
          catchError(() => {
            void this.offline.open();
            return EMPTY;
          }),
          takeUntilDestroyed(this.destroyRef),
        )
        .subscribe((token) => token && this.embed(addLinkActions(url, new SharedLogin(token))));
    }
  }

  private embed(address: string): void {
    this.secureUrl.set(this.sanitizer.bypassSecurityTrustResourceUrl(address));
  }
}

/** Empty for a relative or invalid address. */
function originOf(address: string): string {
  try {
    return new URL(address).origin;
  } catch {
    return '';
  }
}

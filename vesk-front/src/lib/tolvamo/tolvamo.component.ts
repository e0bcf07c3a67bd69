/*
 * Asks the server once for the partner link of the signed-in customer and shows a banner that
 * leads there. The banner needs both an address and a true `isVisible` in the reply.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { EMPTY, catchError, take } from 'rxjs';
import { publicAsset } from '@vesk-common/page/public-asset';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { TolvamoService } from './tolvamo.service';

/** A banner with a link to a partner's page. The server decides which customers see it. */
@Component({
  selector: 'zel-tolvamo, [zel-tolvamo]',
  template: `
    @let partner = reply();
    @if (partner?.url && partner?.isVisible) {
      <a [href]="partner?.url"><img alt="Tolvamo" [src]="bannerSrc()" /></a>
    }
  `,
  styles: 'img { max-width: 100% }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TolvamoComponent {
  readonly bannerUrl = input<string>();

  /**
   * Read once, while the component is built. Without a record there is nobody to ask about, and no
   * request goes out.
   */
  private readonly record = inject(Store).selectSignal(getAuth)().anagrafica;

  /**
   * A failed request ends as an empty stream, so the signal stays undefined and the banner is left
   * out instead of an error being thrown on reading.
   */
  protected readonly reply = toSignal(
    this.record
      ? inject(TolvamoService)
          .getUrl(this.record.idAnagrafica)
          .pipe(
            take(1),
            catchError(() => EMPTY),
          )
      : EMPTY,
  );
  protected readonly bannerSrc = computed(() => this.bannerUrl() || publicAsset('velsaro-banner.svg'));
}

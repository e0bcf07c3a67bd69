import { TestBed } from '@angular/core/testing';
import { Store, StoreModule } from '@ngrx/store';
import { JwtApplyToken, JwtToken } from '@dalo/jwt/jwt.actions';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { ExternalComponent } from './external.component';

describe('the frame with another site', () => {
  const open = (url: string | undefined, trustedOrigins?: string[]): string | undefined => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), JwtModule.forRoot()],
      providers: [{ provide: APP_CONFIG, useValue: { trustedOrigins } }],
    });
    TestBed.inject(Store).dispatch(new JwtApplyToken(new JwtToken('abc', 'refresh')));
    const fixture = TestBed.createComponent(ExternalComponent);
    fixture.componentRef.setInput('url', url);
    fixture.detectChanges();
    return fixture.nativeElement.querySelector('iframe')?.getAttribute('src');
  };

  it('gets the session if the site is trusted', () => {
    const [page, payload] = open('HTTPS://Partner.test:443/page', ['https://partner.test'])!.split('#vskdo=');
    expect(page).toBe('HTTPS://Partner.test:443/page');
    expect(atob(decodeURIComponent(payload))).toBe('[{"token":"abc","type":"[auth] SharedLogin"}]');
  });

  it.each([
    'http://partner.test/',
    'https://partner.test:8443/',
    'https://partner.test.example/',
    'https://partner.test@example.com/',
    '/page',
    'javascript:alert(1)',
    undefined,
  ])('is left out for an address that is not trusted: %s', (url) =>
    expect(open(url, ['https://partner.test'])).toBeUndefined(),
  );

  it('is left out if the build trusts no site', () => expect(open('https://partner.test/')).toBeUndefined());
});

import { registerLocaleData } from '@angular/common';
import italian from '@angular/common/locales/it';
import { platformBrowser } from '@angular/platform-browser';
import { ignoreSecondTaps } from '@qor/touch/second-tap';
import { PhoneShell } from '@vesk-common/phone-shell/phone-shell.service';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { deployment } from '@vesk-common-root/deployment';
import { VeskFrontModuleRoot } from '@vesk-front/vesk-front-root.module';
import { AppModule } from './app/app.module';
import { followBackGestures } from './app/back-gestures';
import { followDeepLinks } from './app/deep-links';
import { allowFrames } from './app/frame-policy';

async function start(): Promise<void> {
  registerLocaleData(italian);
  ignoreSecondTaps(document);
  allowFrames(deployment.trustedOrigins);
  // The app has its own copy of the widgets' images.
  window.__vesk_public_path ??= '/';
  const page = new PageLocation();
  const shell = new PhoneShell();
  // Ordinary browsers enlarge letters and go back by themselves, and open no deep links.
  if (shell.available) {
    void shell.enlargeLetters();
    followBackGestures(shell);
    await followDeepLinks(deployment.appId, shell, page);
  }
  const { injector } = await platformBrowser().bootstrapModule(AppModule);
  const front = injector.get(VeskFrontModuleRoot);
  front.tryOAuthLogin();
  front.executeInjectedUrlActions();
}

start().catch((error) => console.error(error));

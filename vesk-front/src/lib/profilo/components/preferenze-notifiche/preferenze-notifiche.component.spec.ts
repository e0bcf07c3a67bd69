import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { PreferenzeNotificheComponent } from './preferenze-notifiche.component';

it.each(['getCanali', 'getPreferenzeNotificheDefault', 'getPreferenzeNotificheContatto'])(
  'offers to load again after "%s" has brought no list',
  async (call) => {
    const answers = [null, { errors: { unavailable: true } }, []];
    const service = {
      getCanali: () => of([]),
      getPreferenzeNotificheDefault: () => of([]),
      getPreferenzeNotificheContatto: () => of([]),
      [call]: () => of(answers.shift()),
    };
    TestBed.configureTestingModule({ providers: [{ provide: NotificheService, useValue: service }] });
    const fixture = TestBed.createComponent(PreferenzeNotificheComponent);
    const category = { idNotificaCategoria: 2, idCanaliNotifica: [5], description: 'Bollette' };
    fixture.componentRef.setInput('notificationsConfig', [category]);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const button = () => page.querySelector('button');
    while (answers.length) {
      expect(button()?.textContent).toContain('Riprova');
      button()?.click();
      await fixture.whenStable();
    }
    expect(button()?.textContent).toContain('Salva preferenze notifiche');
  },
);

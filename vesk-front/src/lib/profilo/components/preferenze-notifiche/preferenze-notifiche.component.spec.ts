import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ChangedRecords } from '@vesk-common/graphql/changed-records';
import { NotificheService } from '@vesk-common/notifiche/services/notifiche.service';
import { PreferenzeNotificheComponent } from './preferenze-notifiche.component';

const BILLS = { idNotificaCategoria: 2, idCanaliNotifica: [5], description: 'Bollette' };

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
    fixture.componentRef.setInput('notificationsConfig', [BILLS]);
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

it('keeps unsaved ticks when something else on the page is saved', async () => {
  let stored: object[] = [];
  const service = {
    getCanali: () => of([{ idCanaliNotifica: 5, descrizione: 'SMS' }]),
    getPreferenzeNotificheDefault: () => of([]),
    getPreferenzeNotificheContatto: () => of(stored),
    updatePreferenzeNotificheContatto: (chosen: object[]) => of((stored = chosen)),
  };
  TestBed.configureTestingModule({ providers: [{ provide: NotificheService, useValue: service }] });
  const fixture = TestBed.createComponent(PreferenzeNotificheComponent);
  fixture.componentRef.setInput('notificationsConfig', [BILLS]);
  await fixture.whenStable();
  const press = async (selector: string) => {
    fixture.nativeElement.querySelector(selector).click();
    await fixture.whenStable();
  };
  await press('[type=checkbox]');
  await press('button');
  expect(stored).toMatchObject([{ attivo: true }]);

  await press('[type=checkbox]');
  TestBed.inject(ChangedRecords).emit();
  await fixture.whenStable();
  await press('button');
  expect(stored).toMatchObject([{ attivo: false }]);
});

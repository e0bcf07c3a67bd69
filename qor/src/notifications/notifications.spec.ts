import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { QorNotificationCenterComponent } from './notification-center.component';
import { QorNotificationControl } from './notification-control';
import { QorNotificationTemplateService } from './notification-template.service';
import { QorNotificationPage, QorNotificationService } from './notification.service';

@Component({
  selector: 'qor-test-notice',
  template: `{{ notice()?._config?.body }}`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NoticeComponent {
  readonly notice = input<QorNotificationControl>();
}

/** Each text of a page is an id; one in brackets can't be shown, and "!" is read. */
class TestService extends QorNotificationService {
  override canRemoveAll = false;
  override canUnreadAll = false;
  readonly asked: (string | undefined)[] = [];
  answers: Subject<QorNotificationPage>[] = [];
  private readonly ends = new Map<QorNotificationPage, string | undefined>();

  constructor() {
    super(3);
  }

  answer(...ids: string[]): void {
    const page = ids.map((id) => (id.startsWith('(') ? undefined : this.control(id)));
    this.ends.set(page, ids.at(-1));
    this.answers.at(-1)!.next(page);
  }

  initializeNotificationStore(): void {}

  getNotificationsPage({ id }: { id?: string }): Observable<QorNotificationPage> {
    this.asked.push(id);
    const answer = new Subject<QorNotificationPage>();
    this.answers.push(answer);
    return answer;
  }

  endOf(page: QorNotificationPage): string | undefined {
    return this.ends.get(page);
  }

  markAsRead(id: string, markAsRead: boolean): void {
    this.notificationStore.next((list) => this.markAsReadCallback(list, id, markAsRead));
  }

  markAllAsRead(): void {}

  remove(id: string): void {
    this.notificationStore.next((list) => {
      list.splice(
        list.findIndex(({ _config }) => _config.id === id),
        1,
      );
    });
  }

  removeAll(): void {}

  private control(id: string): QorNotificationControl {
    const text = { action: '', icon: '', templateType: 'test' };
    const isRead = id.endsWith('!');
    return new QorNotificationControl(
      { id, body: id, creationDate: new Date(), isHistoricized: true, isRead, ...text },
      this,
    );
  }
}

describe('the notification centre', () => {
  let fixture: ComponentFixture<QorNotificationCenterComponent>;
  let service: TestService;

  const buttons = () => [...document.querySelectorAll('button')];
  const labels = () => buttons().map((button) => button.ariaLabel ?? button.textContent.trim());
  const press = async (label: string) => {
    buttons()[labels().findIndex((one) => one.startsWith(label))].click();
    await fixture.whenStable();
  };
  const answer = async (...ids: string[]) => {
    service.answer(...ids);
    await fixture.whenStable();
  };
  const shown = () =>
    [...document.querySelectorAll('li qor-test-notice')].map((notice) => notice.textContent);
  const state = () => document.querySelector('.qor-notifications-state')?.textContent.trim();

  beforeEach(async () => {
    // Nothing has a size here, and what has none can't take the focus.
    vi.spyOn(console, 'warn').mockReturnValue();
    service = new TestService();
    TestBed.configureTestingModule({ providers: [{ provide: QorNotificationService, useValue: service }] });
    TestBed.inject(QorNotificationTemplateService).registerTemplateType('test', async () => NoticeComponent);
    fixture = TestBed.createComponent(QorNotificationCenterComponent);
    await fixture.whenStable();
  });

  it('counts what is unread, and says that there may be more until it knows the end', async () => {
    expect(labels()).toEqual(['Notifiche']);
    await answer('9', '8!', '7');
    expect(labels()).toEqual(['Notifiche, 2+ da leggere']);
    expect(service.asked).toEqual([undefined]);
    await answer('9', '8!');
    expect(labels()).toEqual(['Notifiche, 1+ da leggere']);
    await answer();
    expect(labels()).toEqual(['Notifiche, 1 da leggere']);
  });

  it('looks for an unread one behind those that are read or can not be shown', async () => {
    await answer('9!', '8!', '7!');
    await answer('(6)', '(5)', '(4)');
    expect(labels()).toEqual(['Notifiche']);
    await answer('3', '2!', '1!');
    expect(labels()).toEqual(['Notifiche, 1+ da leggere']);
    expect(service.asked).toEqual([undefined, '7!', '(4)']);
  });

  it('leaves it to the customer to go on where pages without end bring nothing to show', async () => {
    let id = 0;
    const answerAll = async () => {
      for (let asked = 0; asked < service.asked.length;) {
        asked = service.asked.length;
        await answer(`(${++id})`);
      }
      return service.asked.length;
    };
    const first = await answerAll();
    expect(first).toBeLessThan(10);
    await press('Notifiche');
    const second = await answerAll();
    expect(second - first).toBeLessThan(10);
    expect(state()).toBe('Carica altro');
    await press('Carica altro');
    expect(service.asked.length).toBe(second + 1);
  });

  it('goes on from where the server stopped, whether or not there was something to show', async () => {
    await answer('9', '(8)');
    await press('Notifiche');
    await answer('(7)', '(6)');
    await answer('6', '5', '9');
    await answer();
    expect(service.asked).toEqual([undefined, '(8)', '(6)', '9']);
    expect(shown()).toEqual(['9', '6', '5']);
    expect(state()).toBe('');
  });

  it('asks again for a page that failed only when the customer wants it', async () => {
    await answer('9');
    await press('Notifiche');
    service.answers[1].error(new Error());
    await fixture.whenStable();
    expect(state()).toContain('Si è verificato un errore inatteso');
    await press('Riprova');
    await answer('8');
    expect(service.asked).toEqual([undefined, '9', '9', '8']);
    expect(shown()).toEqual(['9', '8']);
  });

  it('begins anew with a new first page, whatever was on its way', async () => {
    await answer('9');
    await press('Notifiche');
    const [first, further] = service.answers;
    first.next([]);
    await fixture.whenStable();
    expect(further.observed).toBe(false);
    expect(shown()).toEqual([]);
    expect(state()).toBe('Nessuna notifica');

    fixture.destroy();
    expect(first.observed).toBe(false);
  });

  it('offers the commands that its service has', async () => {
    await answer('9', '8!');
    await press('Notifiche');
    expect(labels().slice(1)).toEqual([
      'Segna tutte come lette',
      'Chiudi',
      'Segna come letta',
      'Elimina',
      'Segna come da leggere',
      'Elimina',
    ]);
    await press('Segna come letta');
    expect(labels()[0]).toBe('Notifiche');
    await press('Elimina');
    expect(shown()).toEqual(['8!']);
  });
});

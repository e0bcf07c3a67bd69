/*
 * Drives the whole centre, bell and panel together, through the buttons and texts that a customer
 * sees. A test service replaces the server: it records the id of each request and leaves it open
 * until the spec answers or fails it. That makes the states between request and answer visible.
 * Each step waits for the fixture to be stable before the page is read.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { QorNotificationCenterComponent } from './notification-center.component';
import { QorNotificationControl } from './notification-control';
import { QorNotificationTemplateService } from './notification-template.service';
import { QorNotificationPage, QorNotificationService } from './notification.service';

/**
 * Draws only the body, which the test service sets to the id, so the specs can compare ids with
 * what is on the page.
 */
@Component({
  selector: 'qor-test-notice',
  template: `{{ notice()?._config?.body }}`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NoticeComponent {
  readonly notice = input<QorNotificationControl>();
}

/** Each text is an id: "(7)" can't be shown, and "8!" is read. */
class TestService extends QorNotificationService {
  /**
   * The panel leaves out the commands for these two flags.
   */
  override canRemoveAll = false;
  override canUnreadAll = false;
  /**
   * The id that each request starts after, undefined for the first page.
   */
  readonly asked: (string | undefined)[] = [];
  answers: Subject<QorNotificationPage>[] = [];
  /**
   * Keyed by the page array itself, so `endOf` finds an end only for the very array that was
   * emitted.
   */
  private readonly ends = new Map<QorNotificationPage, string | undefined>();

  constructor() {
    super(3);
  }

  /**
   * Answers the latest request. Without ids the page is empty and has no end, which marks it as
   * the last one.
   */
  answer(...ids: string[]): void {
    const page = ids.map((id) => (id.startsWith('(') ? undefined : this.control(id)));
    // Must come before the page is emitted, because the subscriber calls `endOf` while `next` is
    // still running.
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
    // Changes the item inside `next`, because the new array that this sets is what makes the count
    // update.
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
    // The "!" stays in the id and the body, so such a notification is shown as "8!".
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

  // Searches the whole document, because the overlay is attached outside the fixture's element.
  const buttons = () => [...document.querySelectorAll('button')];
  const labels = () => buttons().map((button) => button.ariaLabel ?? button.textContent.trim());
  // Presses the first button whose label starts with the text: "Notifiche" also finds "Notifiche,
  // 1+ da leggere". If there is none, the click throws and the spec fails.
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
    // Elements have no size in specs, so Material warns that it can't focus them.
    vi.spyOn(console, 'warn').mockReturnValue();
    // A new one for each spec, so that no notifications or requests carry over.
    service = new TestService();
    TestBed.configureTestingModule({ providers: [{ provide: QorNotificationService, useValue: service }] });
    TestBed.inject(QorNotificationTemplateService).registerTemplateType('test', async () => NoticeComponent);
    // Creating the centre already sends the first request, so a spec can answer before it opens
    // the panel.
    fixture = TestBed.createComponent(QorNotificationCenterComponent);
    await fixture.whenStable();
  });

  it('counts the unread ones of its first page, and says that there may be more until it knows the end', async () => {
    expect(labels()).toEqual(['Notifiche']);
    // Only "9" counts: "8!" is read and "(7)" is dropped. But "(7)" is still the end of the page,
    // so more may follow and the label says "1+".
    await answer('9', '8!', '(7)');
    expect(labels()).toEqual(['Notifiche, 1+ da leggere']);
    await press('Notifiche');
    // Opening the panel sends no request of its own.
    expect(service.asked).toEqual([undefined]);
    await press('Carica altro');
    await answer();
    expect(labels()[0]).toBe('Notifiche, 1 da leggere');
  });

  it('loads a further page when the customer asks for it, or when a page has nothing to show', async () => {
    await press('Notifiche');
    // Nothing here can be shown, so the next page is requested at once, after "(8)".
    await answer('(9)', '(8)');
    expect(state()).toBe('Caricamento in corso…');
    service.answers[1].error(new Error());
    await fixture.whenStable();
    expect(state()).toContain('Si è verificato un errore inatteso');
    // The failure left the last id as it was, so this asks after "(8)" a second time.
    await press('Riprova');
    await answer('7', '(6)');
    await press('Carica altro');
    // "7" is already in the list and isn't added again, but as the end of this page it is where
    // the next request starts.
    await answer('6', '5', '7');
    await press('Carica altro');
    await answer();
    expect(service.asked).toEqual([undefined, '(8)', '(8)', '(6)', '7']);
    expect(shown()).toEqual(['7', '6', '5']);
    expect(state()).toBe('');
  });

  it('says that there are none', async () => {
    await press('Notifiche');
    await answer();
    expect(state()).toBe('Nessuna notifica');
  });

  it('offers the commands that its service has', async () => {
    await answer('9', '8!');
    await press('Notifiche');
    // Without the bell. "9" is unread and "8!" is read, so their first buttons differ.
    expect(labels().slice(1)).toEqual([
      'Segna tutte come lette',
      'Chiudi',
      'Segna come letta',
      'Elimina',
      'Segna come da leggere',
      'Elimina',
      'Carica altro',
    ]);
    await press('Segna come letta');
    expect(labels()[0]).toBe('Notifiche');
    // Both notifications have this button. The first one belongs to "9".
    await press('Elimina');
    expect(shown()).toEqual(['8!']);
  });
});

/*
 * Checks the path of a notification from the server's list to the page that its link opens. The
 * first group signs a user in, asks for pages and compares the controls, the paging ids and the
 * read state that come back. The second group draws one item and clicks it, to see who opens the
 * link and when the server hears that the notification was read. Both groups start with signIn,
 * whose bed answers or refuses calls by their address.
 */
import { TestBed } from '@angular/core/testing';
import { JwtApplyToken, JwtToken, JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { QorNotificationControl } from '@qor/notifications/notification-control';
import { QorNotificationPage, QorNotificationService } from '@qor/notifications/notification.service';
import { LoginSuccess, Logout } from '@vesk-common/auth/store/auth.actions';
import { SessionTestBed, sessionOf, tokens } from '@vesk-common/auth/testing/session-test-bed';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { NotificaWeb } from '@vesk-common/notifiche/models/notifiche.models';
import { VeskNotificationItemComponent } from './components/notification-item/notification-item.component';
import { providers } from './providers';

/**
 * With a page size of 3, a list of three counts as full and a shorter one as the last page.
 */
const CONFIG = { zelTicketUrl: '/richiesta', zelContractUrl: '/contratto', zelNotificationPageSize: 3 };

const notification = (more: object = {}): NotificaWeb => ({
  idNotificaMessage: 17,
  dataSchedulazione: new Date(2026, 2, 12),
  contenuto: '<p>La <b>richiesta</b> è chiusa.</p>',
  letta: false,
  link: 'Reclami',
  linkParametri: '{"IDReclamo":"42"}',
  ...more,
});

/**
 * The sign-in comes before the first request, because the service gives an empty page while there
 * is no user. The function ask collects every emission in pages, so a test also sees what follows
 * a later change of the session.
 */
function signIn(config: ConfigKeys = CONFIG) {
  const bed = new SessionTestBed({ config, providers });
  const { userInfo, anagrafiche } = sessionOf('0', [1]);
  bed.dispatch(new LoginSuccess(userInfo, anagrafiche));
  const service = TestBed.inject(QorNotificationService);
  const pages: QorNotificationPage[] = [];
  const ask = (id?: string) => service.getNotificationsPage({ id, take: 10 }).subscribe((p) => pages.push(p));
  return { bed, service, pages, ask };
}

describe('the notifications of the server', () => {
  // The rows without an address yield no control: the id is 0, belongs to the other kind of link,
  // is not in JSON or is missing altogether, the kind of link is unknown, or the notification has
  // no id of its own.
  it.each([
    [{}, '/richiesta', { idReclamo: 42, mode: 'local', type: '[Ticketing] Use' }],
    [
      { link: 'ContrattiRighe', linkParametri: '{"IDRigaContratto":5001}' },
      '/contratto',
      { fornitura: { idRigaContratto: 5001 }, mode: 'local', type: '[Fornitura] Use' },
    ],
    [{ linkParametri: '{"IDReclamo":0}' }],
    [{ linkParametri: '{"IDRigaContratto":5001}' }],
    [{ linkParametri: 'IDReclamo=42' }],
    [{ linkParametri: 'null' }],
    [{ link: 'Fatture' }],
    [{ idNotificaMessage: null }],
  ])('with %j lead to %s', (more, address?: string, action?: object) => {
    const { bed, pages, ask } = signIn();
    ask();
    // The limit is 3, from the settings, although ask passes 10 as take. The second notification
    // shows that an unusable one before it keeps its place as undefined and does not disturb the
    // rest.
    bed.answer('notifiche/list/?limit=3', [notification(more), notification()]);
    const [first, second] = pages[0];
    // The fragment carries a JSON list of actions in base64. It is also URL-encoded, because
    // base64 can contain characters such as "+" and "=".
    expect(first?._config.action).toBe(
      action && `${address}#vskdo=${encodeURIComponent(btoa(JSON.stringify([action])))}`,
    );
    expect(second?._config).toMatchObject({ id: '17', isRead: false, templateType: 'vesk' });
  });

  it('the next page begins after the last notification of the server', () => {
    const { bed, service, pages, ask } = signIn();
    ask('315');
    const others = [
      notification(),
      notification({ link: 'Fatture' }),
      notification({ link: 'Fatture', idNotificaMessage: 9 }),
    ];
    bed.answer('notifiche/list/315/?limit=3', others);
    // Two of the three have no usable link, yet the page ends at 9: the end comes from the
    // server's list, not from the controls that can be shown.
    expect(pages[0].slice(1)).toEqual([undefined, undefined]);
    expect(service.endOf(pages[0])).toBe('9');
  });

  it('the next page begins after the last notification with an id', () => {
    const { bed, service, pages, ask } = signIn();
    ask();
    bed.answer('notifiche/list/?limit=3', [
      notification(),
      notification(),
      notification({ idNotificaMessage: null }),
    ]);
    // Null ids are skipped in the search for the last one, so 17, 17, null ends at 17.
    expect(service.endOf(pages[0])).toBe('17');
  });

  it('a page that is not full is the last one', () => {
    const { bed, service, pages, ask } = signIn();
    ask();
    bed.answer('notifiche/list/?limit=3', [notification(), notification()]);
    expect(service.endOf(pages[0])).toBeUndefined();
  });

  it('are removed when the customer signs out', () => {
    const { bed, pages, ask } = signIn();
    ask();
    bed.answer('notifiche/list/?limit=3', [notification()]);
    bed.dispatch(new Logout(false, true));
    // The first subscription is still open, so the sign-out makes it emit a second time, now with
    // an empty page.
    expect(pages.map(({ length }) => length)).toEqual([1, 0]);
  });

  it.each([{ zelNotificationPageSize: 0 }, { zelTicketUrl: '' }, { zelContractUrl: undefined }])(
    'are not loaded with the settings %j',
    (missing) => {
      const { pages, ask } = signIn({ ...CONFIG, ...missing });
      ask();
      // One empty page comes out without any answer from the server, since the settings are
      // checked before the list is requested.
      expect(pages).toEqual([[]]);
    },
  );

  it('are marked as read at once, also if the server refuses', () => {
    const { bed, service, pages, ask } = signIn();
    ask();
    bed.answer('notifiche/list/?limit=3', [notification(), notification({ idNotificaMessage: 16 })]);
    const { notificationStore } = service;
    // The service changes the items of the store, so the loaded controls must be put there before
    // they can be marked. Both have a link and an id, so neither is undefined.
    notificationStore.next((list) => list.push(...(pages[0] as QorNotificationControl[])));
    const read = () => notificationStore.items().map(({ _config }) => _config.isRead);

    notificationStore.items()[0].markAsRead(true);
    expect(read()).toEqual([true, false]);
    expect(bed.call('notifiche/set-read-status/').request.body).toEqual({
      idNotificaMessage: 17,
      isRead: true,
    });
    service.markAllAsRead(true);
    // The refused call is ignored and the list keeps its new state.
    bed.refuse('notifiche/bulk-read-status/', 400);
    expect(read()).toEqual([true, true]);
  });
});

describe('a notification in the centre', () => {
  const send = vi.fn<typeof fetch>();

  async function draw(more = {}) {
    // The reset forgets the calls of the previous test, as they share this mock. Its calls then
    // fail, so a link that opens below has opened in spite of an error.
    send.mockReset().mockRejectedValue(new Error('No connection'));
    vi.stubGlobal('fetch', send);
    const { bed, pages, ask } = signIn();
    ask();
    bed.answer('notifiche/list/?limit=3', [notification(more)]);
    const fixture = TestBed.createComponent(VeskNotificationItemComponent);
    fixture.componentRef.setInput('notice', pages[0][0]);
    await fixture.whenStable();
    const link = (fixture.nativeElement as Element).querySelector('a')!;
    const click = (how: MouseEventInit = {}, target: Element = link) => {
      const event = new MouseEvent('click', { bubbles: true, cancelable: true, ...how });
      let isHeld = false;
      const stay = () => {
        isHeld = event.defaultPrevented;
        // Keeps the browser on the page of the tests.
        event.preventDefault();
      };
      // The click bubbles up to the window after the item's own handler has run, so
      // defaultPrevented tells whether the component has taken the click over.
      window.addEventListener('click', stay, { once: true });
      target.dispatchEvent(event);
      return isHeld;
    };
    return { bed, link, click };
  }

  afterEach(() => vi.unstubAllGlobals());

  it('shows its text without scripts', async () => {
    const contenuto = '<b onclick="alert(1)">richiesta</b><script>alert(2)</script>';
    // Angular warns on the console in development mode when it strips HTML, which is expected
    // here.
    vi.spyOn(console, 'warn').mockReturnValue();
    const { link } = await draw({ contenuto });
    expect(link.querySelector('div > div')?.innerHTML).toBe('<b>richiesta</b>');
  });

  it('tells the server that it was read, and opens its link', async () => {
    const { bed, link, click } = await draw();
    expect(click()).toBe(true);
    // With keepalive the browser can finish the request even while the page is being left.
    expect(send).toHaveBeenCalledExactlyOnceWith(
      expect.stringMatching(/api\/notifiche\/set-read-status\/$/),
      expect.objectContaining({
        method: 'POST',
        keepalive: true,
        body: '{"idNotificaMessage":17,"isRead":true}',
      }),
    );
    expect(bed.page.assign).toHaveBeenCalledExactlyOnceWith(link.href);
  });

  it.each([
    ['has come', (bed: SessionTestBed) => bed.answer('refresh-token', tokens('new')), 1],
    ['can not be had', (bed: SessionTestBed) => bed.refuse('refresh-token', 500), 0],
  ])('opens its link only when a new access token %s', async (_when, answer, sent) => {
    const { bed, link, click } = await draw();
    bed.dispatch(
      new JwtApplyToken(new JwtToken('old', 'old refresh')),
      new JwtTokenExpired('old refresh', '', ''),
    );
    // The click is held, but the page stays until the renewal is answered. With a new token the
    // read status is sent once; after a refusal it is not sent, and the link opens all the same.
    expect(click()).toBe(true);
    expect(bed.page.assign).not.toHaveBeenCalled();
    answer(bed);
    await vi.waitFor(() => expect(bed.page.assign).toHaveBeenCalledExactlyOnceWith(link.href));
    expect(send).toHaveBeenCalledTimes(sent);
  });

  it('leaves a click for another tab to the browser', async () => {
    const { bed, click } = await draw();
    expect(click({ ctrlKey: true })).toBe(false);
    // The read status is still sent, this time as an ordinary call that the bed can answer,
    // because the current page stays open.
    bed.answer('notifiche/set-read-status/', {});
    expect(bed.page.assign).not.toHaveBeenCalled();
  });
});

import { PASSWORD } from '../../stand-in/people.ts';
import type { Failure } from '../../stand-in/world.ts';

const SERVER = `http://localhost:${process.env.STAND_IN_PORT}/`;

export const FINGERPRINT = '1';

interface Tokens {
  access_token: string;
  refresh_token: string;
}

/** The stand-in server, with sample data for one test. */
export class StandIn {
  constructor(readonly world: string) {}

  /** Makes calls fail, or answer with empty lists, until `heal`. `path` is part of their path or body. */
  fail(path: string, how: Omit<Failure, 'path'> = { status: 500 }): Promise<unknown> {
    return this.call('POST', 'stand-in/fail', { path, ...how });
  }

  heal(): Promise<unknown> {
    return this.call('POST', 'stand-in/heal', {});
  }

  /** Changes members of the sample data with this name, and returns all of the data. */
  change(data: string, changes: object): Promise<unknown> {
    return this.call('POST', `stand-in/data/${data}`, changes);
  }

  /** All mailed links, the newest last. */
  async mailedLinks(): Promise<string[]> {
    const { sent } = (await this.change('mails', {})) as { sent: { link: string }[] };
    return sent.map(({ link }) => link);
  }

  /** Starts another session than that of the page. */
  async logIn(username: string, password = PASSWORD): Promise<Tokens> {
    const credentials = { username, password, fingerprint: FINGERPRINT };
    const { data } = (await this.call('POST', 'api/login', credentials)) as { data: Tokens };
    return data;
  }

  problems(): Promise<string[]> {
    return this.call('GET', 'stand-in/problems') as Promise<string[]>;
  }

  async call(method: string, path: string, body?: object, token?: string): Promise<unknown> {
    const reply = await fetch(SERVER + path, {
      method,
      headers: {
        'Content-Type': 'application/json',
        // The server closes idle connections, and a call fails if it uses one at that moment.
        Connection: 'close',
        'x-env': this.world,
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: body && JSON.stringify(body),
    });
    return reply.json();
  }
}

import { PASSWORD } from '../../stand-in/people.ts';
import type { Failure } from '../../stand-in/world.ts';

const SERVER = `http://localhost:${process.env.STAND_IN_PORT}/`;

export const FINGERPRINT = '1';

interface Tokens {
  access_token: string;
  refresh_token: string;
}

/** One test's own copy of the retailer's server. */
export class StandIn {
  constructor(readonly world: string) {}

  /** Makes a path, or a GraphQL query that holds the text, answer badly until `heal`. */
  fail(path: string, how: Omit<Failure, 'path'> = { status: 500 }): Promise<unknown> {
    return this.call('POST', 'stand-in/fail', { path, ...how });
  }

  heal(): Promise<unknown> {
    return this.call('POST', 'stand-in/heal', {});
  }

  /** Changes members of a feature's sample data, by the name that the feature gave it. */
  change(data: string, changes: object): Promise<unknown> {
    return this.call('POST', `stand-in/data/${data}`, changes);
  }

  /** The links that were mailed, the last one last. */
  async mailedLinks(): Promise<string[]> {
    const { sent } = (await this.change('mails', {})) as { sent: { link: string }[] };
    return sent.map(({ link }) => link);
  }

  /** Begins a session beside that of the page. */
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
        'x-env': this.world,
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: body && JSON.stringify(body),
    });
    return reply.json();
  }
}

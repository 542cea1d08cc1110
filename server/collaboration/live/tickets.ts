import { newSecret } from '../../accounts/secrets';

/** Whom a ticket admits, and where. */
export interface Admission {
  roomId: string;
  userId: string;
  /** Where the user is signed in; the connection ends with that. */
  sessionId: string;
}

export interface Tickets {
  issue(admission: Admission): string;
  /** Each ticket admits once. */
  redeem(ticket: string): Admission | undefined;
}

const lifetimeMs = 30_000;

export function createTickets(now = () => performance.now()): Tickets {
  const tickets = new Map<string, { admission: Admission; until: number }>();

  /** All live equally long, so the oldest stand first. */
  function dropExpired(): void {
    for (const [ticket, { until }] of tickets) {
      if (until > now()) return;
      tickets.delete(ticket);
    }
  }

  return {
    issue(admission) {
      dropExpired();
      const ticket = newSecret();
      tickets.set(ticket, { admission, until: now() + lifetimeMs });
      return ticket;
    },
    redeem(ticket) {
      dropExpired();
      const found = tickets.get(ticket);
      tickets.delete(ticket);
      return found?.admission;
    },
  };
}

import { ExpiringMap } from '../../accounts/ExpiringMap';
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

export function createTickets(): Tickets {
  const tickets = new ExpiringMap<Admission>(lifetimeMs);

  return {
    issue(admission) {
      const ticket = newSecret();
      tickets.set(ticket, admission);
      return ticket;
    },
    redeem(ticket) {
      const admission = tickets.get(ticket);
      tickets.delete(ticket);
      return admission;
    },
  };
}

import { BlockList, isIP, isIPv6 } from 'node:net';
import type { Database } from '../database/openDatabase';

/**
 * The one place that says who counts as one wherever something is shared out: the server's time and memory, its disk, tries to sign in and
 * new accounts. Whoever is signed in with an account that isn't brand-new is a party of their own. All others at an address are one together,
 * since anybody can make a hundred accounts or come as a hundred guests.
 */
export interface Parties {
  /** Names the party of somebody at the address (`addressOf`); guests have no id. */
  partyOf(address: string, userId: string): string;
  /** Whether the address lies in a network in which many people sit, as the studio's owner says. New accounts count as people there, too. */
  isShared(address: string): boolean;
}

/** `sharedNetworks` stand as "203.0.113.0/24", "2001:db8::/32" or single addresses. */
export function createParties(database: Database, sharedNetworks: readonly string[]): Parties {
  const readBeginning = database.prepare<[string], string>('SELECT createdAt FROM users WHERE id = ?').pluck();
  const shared = new BlockList();
  for (const network of sharedNetworks) addNetwork(shared, network);

  // Who has gone already has no address.
  const isShared = (address: string) => isIP(address) > 0 && shared.check(address, familyOf(address));

  function isNew(userId: string): boolean {
    const beginning = readBeginning.get(userId);
    return beginning === undefined || Date.now() - Date.parse(beginning) < newForMs;
  }

  return {
    isShared,
    partyOf: (address, userId) => (userId && (isShared(address) || !isNew(userId)) ? userId : address),
  };
}

/** For how long an account is brand-new. */
const newForMs = 24 * 60 * 60 * 1000;

const familyOf = (address: string) => (isIPv6(address) ? 'ipv6' : 'ipv4');

function addNetwork(list: BlockList, network: string): void {
  const [, address, length] = /^([^/]+)(?:\/(\d+))?$/.exec(network) ?? [];
  const family = familyOf(address);
  const bits = Number(length ?? (family === 'ipv6' ? 128 : 32));
  try {
    // Of IPv6 addresses only the first half counts.
    list.addSubnet(address, family === 'ipv6' && bits <= 128 ? Math.min(bits, 64) : bits, family);
  } catch {
    throw new Error(`FRESTOVANE_SHARED_NETWORKS has "${network}", which is no network like 203.0.113.0/24.`);
  }
}

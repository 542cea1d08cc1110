import { z } from 'zod';
import { createTryLimit } from '../accounts/tryLimit';
import { forEveryone, forUsers } from '../answers/Route';
import type { PublicationKind } from './Publication';
import type { Publications } from './publications';
import type { CountedAction, Statistics } from './statistics';

/** Views and installs, counted only where people agreed to it, and their sums for the authors. */
export function statisticsRoutes(publications: Publications, statistics: Statistics) {
  // Devices name themselves: one guest could pass for thousands.
  const countsOfAddress = createTryLimit(mostCounts, 15 * 60 * 1000);

  return [
    ...counters.map(([place, action, kinds]) =>
      forEveryone(`POST /api/${place}/:id/${action}`, { body: consentSchema }, ({ viewerId, address, id, body }) => {
        const publication = publications.find(viewerId, kinds, id);
        if (!countsOfAddress.take(address)) return { counted: false };
        const counted = statistics.count(publication, action, viewerId, body.deviceToken);
        if (!counted) countsOfAddress.giveBack(address);
        return { counted };
      }),
    ),
    forEveryone('POST /api/analytics/withdraw', { body: withdrawalSchema }, ({ viewerId, body }) =>
      statistics.withdraw(viewerId, body.deviceToken),
    ),
    forUsers('GET /api/creator/analytics', {}, ({ user }) => statistics.ofAuthor(user.id)),
  ];
}

/** How often all devices at one network address, such as a school's, can count in a quarter of an hour. */
const mostCounts = 500;

const counters: [place: 'community' | 'kits' | 'packages', action: CountedAction, kinds: PublicationKind[]][] = [
  ['community', 'view', ['work']],
  ['community', 'install', ['work']],
  ['kits', 'view', ['kit']],
  ['kits', 'install', ['kit']],
  ['packages', 'view', ['extension', 'addon']],
  ['packages', 'install', ['extension', 'addon']],
];

const consentSchema = z.object({ deviceToken: z.uuid(), analyticsConsent: z.literal(true) });

const withdrawalSchema = z.object({ deviceToken: z.uuid().optional() });

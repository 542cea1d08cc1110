import { z } from 'zod';
import type { CreatorAnalytics } from '#cloud';
import { type CreatorProfile, callNativeBridge, hasCapability, hostBridge } from '#platform';

/** Whether the host shell has a sheet of its own for the profile or for the statistics. */
export function hasHostSheet(name: 'presentCreatorProfile' | 'presentCreatorStats'): boolean {
  const bridge = hostBridge();
  return hasCapability(bridge, 'creatorSheets') && typeof bridge?.[name] === 'function';
}

/** Lets the user edit the profile in the host shell. The answer is nothing when the user dismissed the sheet. */
export async function presentProfile(profile: CreatorProfile): Promise<CreatorProfile | undefined> {
  const present = () => hostBridge()?.presentCreatorProfile?.(profile);
  const { cancelled, data } = await callNativeBridge('presentCreatorProfile', present, { timeoutMs });
  return cancelled ? undefined : creatorProfile.safeParse(data).data;
}

/** How many publications the host shell's statistics have room for. */
export const mostHostItems = 50;

/** Shows the statistics in the host shell until the user has seen them. */
export async function presentStatistics({ totals, items, measurementStartedAt }: CreatorAnalytics): Promise<void> {
  const statistics = {
    summary: totals,
    items: items.map(({ status, kind, ...item }) => ({ ...item, kind: kind === 'extension' ? 'plugin' : kind })),
    trackingSince: measurementStartedAt,
  };
  await callNativeBridge('presentCreatorStats', () => hostBridge()?.presentCreatorStats?.(statistics), { timeoutMs });
}

/** People take their time. */
const timeoutMs = 600_000;

const creatorProfile = z.object({ displayName: z.string(), bio: z.string(), telegramChannel: z.string() });

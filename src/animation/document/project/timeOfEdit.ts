import type { AnimationProject } from './AnimationProject';

/**
 * The `updatedAt` of what an edit makes of `before`: now, but always later than it was.
 * The state before may come from a device whose clock is ahead of this one.
 */
export function timeOfEdit({ updatedAt }: Pick<AnimationProject, 'updatedAt'>): string {
  const now = Date.now();
  const next = Date.parse(updatedAt) + 1;
  return new Date(next > now && next <= lastTime ? next : now).toISOString();
}

/** Later times have longer years, which no list could sort any more. */
const lastTime = Date.parse('9999-12-31T23:59:59.999Z');

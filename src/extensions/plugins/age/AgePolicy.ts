import { isRecord } from '#basics';
import { translate } from '#platform';
import { ageGateTexts } from './ageGateTexts';

/** Years, from which on people belong to a group. */
export const ageGroups = [4, 9, 13, 16, 18] as const;

export type AgeGroup = (typeof ageGroups)[number];

/** For whom a plugin is. */
export interface AgePolicy {
  readonly minimumAge: AgeGroup;
  /** Whether somebody has looked at it; until then it counts as 18+. */
  readonly classified: boolean;
  /** The digest of the published package; empty for what doesn't come from the community. */
  readonly sha256: string;
}

/** What applies as long as nobody has looked at a plugin. */
export const defaultAgePolicy: AgePolicy = { minimumAge: 18, classified: false, sha256: '' };

export function isAgeGroup(value: unknown): value is AgeGroup {
  return (ageGroups as readonly unknown[]).includes(value);
}

export function isDigest(value: unknown): value is string {
  return typeof value === 'string' && /^[\da-f]{64}$/.test(value);
}

/** Reads what the server says about a publication. */
export function parseAgePolicy(value: unknown): AgePolicy {
  const { minimumAge, classified, sha256 }: Record<string, unknown> = isRecord(value) ? value : {};
  if (!isAgeGroup(minimumAge) || typeof classified !== 'boolean' || !isDigest(sha256))
    throw new Error(ageGateTexts.invalid);
  if (!classified && minimumAge !== 18) throw new Error(ageGateTexts.invalid);
  return { minimumAge, classified, sha256 };
}

export function checkAgeAllowed(age: AgeGroup | undefined, { minimumAge }: AgePolicy): void {
  if (!isAgeGroup(age) || age < minimumAge) throw new Error(ageGateTexts.denied);
}

/** Such as "Доступ к плагину: 13+". */
export function requiredAge({ minimumAge }: AgePolicy): string {
  return `${translate(ageGateTexts.required)}: ${minimumAge}+`;
}

/** What a plugin's card says about its age. */
export function ageLine(policy: AgePolicy): string {
  return policy.classified ? requiredAge(policy) : `${requiredAge(policy)} · ${translate(ageGateTexts.unknownShort)}`;
}

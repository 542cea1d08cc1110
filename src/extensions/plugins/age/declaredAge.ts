import { fire } from '#platform';
import { type AgeGroup, isAgeGroup } from './AgePolicy';
import { ageGateTexts } from './ageGateTexts';

const storageKey = 'frestovane-plugin-age:session:v1';

/** Serves where the browser keeps nothing. */
let heldAge: AgeGroup | undefined;

/** The age group that the user named; it is forgotten with the browser's session. */
export function declaredAge(): AgeGroup | undefined {
  try {
    const stored = Number(sessionStorage.getItem(storageKey));
    return isAgeGroup(stored) ? stored : heldAge;
  } catch {
    return heldAge;
  }
}

export function setDeclaredAge(age: AgeGroup): void {
  if (!isAgeGroup(age)) throw new Error(ageGateTexts.invalid);
  heldAge = age;
  try {
    sessionStorage.setItem(storageKey, String(age));
  } catch {
    // It is held for as long as the page lives.
  }
  fire(window, 'frestovane-plugin-age-changed');
}

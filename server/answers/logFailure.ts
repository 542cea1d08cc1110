import { explainDataFailure } from '../explainFailure';

/** Tells the studio's owner what failed, and when, where they look for it. */
export function logFailure(what: string, failure: unknown): void {
  console.error(`${new Date().toISOString()} ${what}:`, explainDataFailure(failure) ?? failure);
}

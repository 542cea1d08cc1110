import { timeOfEdit } from '#animation/document';
import type { DesignDocument } from './DesignDocument';

/**
 * When a design was edited, by which its states are told apart. Where the clock is behind the one that saved it last, two windows would give the next
 * moment to different edits: each skips some milliseconds of its own.
 */
export function timeOfDesignEdit(design: Pick<DesignDocument, 'updatedAt'>): string {
  const time = timeOfEdit(design);
  if (Date.parse(time) <= Date.now()) return time;
  const skipped = Date.parse(time) + Math.floor(Math.random() * 1000);
  return timeOfEdit({ updatedAt: new Date(skipped).toISOString() });
}

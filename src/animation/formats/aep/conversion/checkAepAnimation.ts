/*
 * Walks all properties at any depth and notes an issue for each expression, and for each keyed
 * property unless the caller allows keys. A property with both gets two notes.
 */
import type { AepProperty } from '../project/AepProjectData';
import { flattenAepProperties } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';

/** Reports expressions, and keys where the studio has none. */
export function checkAepAnimation(properties: readonly AepProperty[], scope: LayerScope, keysAllowed = false): void {
  for (const { matchName, expression, keys } of flattenAepProperties(properties)) {
    // An expression of nothing but white space counts as none.
    if (expression?.trim()) noteIssue(scope, 'expression', { property: matchName });
    if (keys.length && !keysAllowed) noteIssue(scope, 'shape-animation', { property: matchName });
  }
}

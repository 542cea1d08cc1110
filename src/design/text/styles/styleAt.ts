import type { CharacterStyle, StyleRun } from '#design/scene';

/** What a character has of its own. */
export function styleAt(runs: readonly StyleRun[], index: number): CharacterStyle {
  return runs.find(({ start, length }) => index >= start && index < start + length)?.style ?? {};
}

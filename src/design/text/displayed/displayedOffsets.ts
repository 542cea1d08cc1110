import { clamp } from '#basics';
import type { DesignNode } from '#design/scene';
import { displayedCharacters, displayedText } from './displayedText';

/** Leads from places in a text as it was typed to those in the text as it is shown, and back. */
export interface DisplayedOffsets {
  toDisplayed(typed: number): number;
  toTyped(displayed: number): number;
  /** The typed character of which one that is shown is a part. */
  characterAt(displayed: number): number;
}

export function displayedOffsets(node: DesignNode): DisplayedOffsets {
  // Only a few letters become more than one when they are written as capitals.
  if (displayedText(node).length === node.text.length) return sameOffsets;
  const places = Array<number>(node.text.length + 1).fill(0);
  let displayed = 0;
  for (const { character, sourceIndex } of displayedCharacters(node)) {
    displayed += character.length;
    places[sourceIndex + 1] = displayed;
  }
  // The second half of a pair lies where the first one ends.
  for (let index = 1; index < places.length; index++) places[index] = Math.max(places[index], places[index - 1]);
  places[node.text.length] = displayed;
  return {
    toDisplayed: (typed) => places[clamp(typed, 0, node.text.length)],
    toTyped: (offset) => {
      const index = places.findIndex((place) => place >= offset);
      return index < 0 ? node.text.length : index;
    },
    characterAt: (offset) => places.findLastIndex((place) => place <= offset),
  };
}

const same = (offset: number) => offset;
const sameOffsets: DisplayedOffsets = { toDisplayed: same, toTyped: same, characterAt: same };

import { canvasActs } from './canvasActs';
import { clipboardActs } from './clipboardActs';
import { compositionActs } from './compositionActs';
import { effectActs } from './effectActs';
import { graphActs, keyActs } from './keyActs';
import { keyboardActs, surroundingActs } from './keyboardActs';
import { layerActs } from './layerActs';
import { fillActs, padActs, valueActs } from './valueActs';
import type { Act, Walker } from './Walker';

/** What users do, by the part of the screen that their pointer presses for it. */
const acts: Record<string, readonly Record<string, Act>[]> = {
  'a panel': [layerActs, valueActs, keyActs, effectActs, compositionActs],
  canvas: [canvasActs],
  graph: [graphActs],
  fill: [fillActs],
  pad: [padActs],
  nothing: [clipboardActs, keyboardActs, surroundingActs],
};

const allActs = Object.entries(acts).flatMap(([place, groups]) =>
  groups.flatMap((group) => Object.entries(group).map(([name, act]) => ({ place, name, act }))),
);

/** What each walker does again and again for a while, so that steps which belong together meet. */
const habits = new WeakMap<Walker, typeof allActs>();

/** Does one thing by chance, as the screens do it, and tells what. */
export function takeStep(walker: Walker): string {
  const { chance } = walker;
  const usual = (chance.is(0.9) && habits.get(walker)) || Array.from({ length: 3 }, () => chance.pick(allActs));
  habits.set(walker, usual);
  const { place, name, act } = chance.pick(chance.is(0.5) ? usual : allActs);
  if (place !== 'nothing') press(walker, place);
  act(walker);
  return name;
}

function press({ editor }: Walker, place: string): void {
  const target = { closest: (places: string) => (places === `[data-edits="${place}"]` ? target : null) };
  editor.document.handleEditorPointerDown({ target } as unknown as PointerEvent);
}

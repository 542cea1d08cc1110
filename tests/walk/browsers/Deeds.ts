import { expect } from 'vitest';
import type { Layer } from '#animation/document';

/** What the walk changes of a layer, as its fields say it. */
export type Look = Pick<Layer, 'x' | 'y' | 'rotation' | 'inPoint'>;

/** The layers that only one device touches, by name. */
export type OwnLayers = Readonly<Record<string, Look>>;

interface Step {
  /** The own layers on the other side of it. */
  state: OwnLayers;
  /** It changed what others change, too, so it can only be taken back while they leave that alone. */
  isContested: boolean;
}

export type Deeds = ReturnType<typeof createDeeds>;

/** What one device did to its own layers of the shared project, to tell what must be there in the end. */
export function createDeeds() {
  let now: OwnLayers = {};
  let behind: Step[] = [];
  let ahead: Step[] = [];
  /** Every state since the last one that the studio called saved, which is the first of them. */
  let possible: OwnLayers[] = [now];

  function go(state: OwnLayers): void {
    now = state;
    possible.push(now);
  }

  function step(from: Step[], to: Step[]): void {
    const next = from.pop();
    if (!next) return;
    to.push({ ...next, state: now });
    go(next.state);
  }

  return {
    now: () => now,
    /** The next step back, and the next one forward again. */
    nextUndo: () => behind.at(-1),
    nextRedo: () => ahead.at(-1),
    /** One step, which leaves the device's own layers like this. */
    do(state: OwnLayers, isContested = false): void {
      behind.push({ state: now, isContested });
      ahead = [];
      go(state);
    },
    undo: () => step(behind, ahead),
    redo: () => step(ahead, behind),
    /** The user was told that everything is saved. */
    confirm(): void {
      possible = [now];
    },
    /** Goes on from what a new page found, which must be all. */
    comeBack(found: OwnLayers): void {
      expect(found, 'the own layers after coming back').toEqual(now);
      [behind, ahead] = [[], []];
    },
    /** Goes on from the server's version, in which must be whatever was called saved. */
    takeUp(found: OwnLayers): void {
      expect(possible, 'the own layers that the server may have').toContainEqual(found);
      now = found;
      [behind, ahead, possible] = [[], [], [found]];
    },
  };
}

/** The layers whose names begin with a device's mark. */
export function layersOf(mark: string, layers: readonly Layer[]): OwnLayers {
  const own = layers.filter(({ name }) => new RegExp(`^${mark}\\d`).test(name));
  expect(new Set(own.map(({ name }) => name)).size, 'layers with names of their own').toBe(own.length);
  return Object.fromEntries(
    own.map(({ name, x, y, rotation, inPoint }) => [name, { x, y, rotation, inPoint: Number(inPoint.toFixed(3)) }]),
  );
}

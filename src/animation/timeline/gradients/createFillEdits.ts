import { createStore } from 'zustand/vanilla';
import type { Layer } from '#animation/document';
import { sameJson } from '#basics';
import type { ReadableStore } from '#platform';
import type { FillEditEvent, FillType, LayerFill } from './FillEditEvent';

export type FillEdits = ReturnType<typeof createFillEdits>;

/** The editor of a fill changes nothing itself: its owner has the layer and does what it asks for. */
export interface FillOwner {
  readonly shown: ReadableStore<ShownFill>;
  onChange(event: FillEditEvent): void;
}

/** A layer's fill, with the size that the layer has at the playhead. */
export type ShownFill = LayerFill & Pick<Layer, 'width' | 'height' | 'locked'>;

/** The control whose changes form one edit, and what is typed in it. */
interface FillEditState {
  control: string | null;
  text: string | null;
}

/** Turns what the controls of a fill do into edits: all changes of one control, until it is left, are one. `name` tells editors apart. */
export function createFillEdits(name: string, { shown, onChange }: FillOwner) {
  const store = createStore<FillEditState>(() => ({ control: null, text: null }));
  let count = 0;
  /** The last fill that the open edit has sent; none before the first. */
  let written: LayerFill | null = null;
  /** What was left for another type, by its own, as long as nothing but such choices has changed the fill. */
  const left = new Map<FillType, LayerFill>();
  /** The fill that came with the last of them. */
  let chosen: LayerFill | undefined;

  function send(phase: 'start' | 'commit' | 'cancel') {
    onChange({ id: `${name}-${count}`, phase });
  }

  function drop(): boolean {
    const isStarted = written !== null;
    written = null;
    store.setState({ control: null, text: null });
    return isStarted;
  }

  function commit() {
    if (drop()) send('commit');
  }

  function cancel() {
    if (drop()) send('cancel');
  }

  function begin(control: string) {
    if (store.getState().control === control) return;
    commit();
    count++;
    store.setState({ control });
  }

  /** Shows another fill. Without a control the change is an edit of its own. */
  function apply(patch: LayerFill, control?: string) {
    const now = shown.getState();
    if (now.locked || sameFill(patch, written ?? now)) return;
    begin(control ?? 'instant');
    if (!written) send('start');
    written = patch;
    onChange({ id: `${name}-${count}`, phase: 'update', patch });
    if (!control) commit();
  }

  return {
    store,
    begin,
    commit,
    cancel,
    /** Closes the edit without a word: its owner has ended it. */
    drop,
    apply,

    /** Goes to a fill of another type: to the one that was left before, or else to a new one. */
    changeType(from: FillType, to: FillType, create: () => LayerFill) {
      const { fill, fillGradient } = shown.getState();
      const now = { fill, ...(fillGradient && { fillGradient }) };
      if (!chosen || !sameFill(now, chosen)) left.clear();
      left.set(from, now);
      chosen = left.get(to) ?? create();
      apply(chosen);
    },

    type(text: string) {
      store.setState({ text });
    },

    /** Follows the owner until the result is called, which takes back what is being tried out. A fill that somebody else changes ends the edit, too. */
    start(): () => void {
      const stop = shown.subscribe((now, before) => {
        const isForeign = !sameFill(now, before) && !(written && sameFill(now, written));
        if (isForeign && store.getState().control) cancel();
      });
      return () => {
        stop();
        cancel();
      };
    },
  };
}

function sameFill(a: LayerFill, b: LayerFill): boolean {
  return a.fill === b.fill && sameJson(a.fillGradient, b.fillGradient);
}

import { createStore } from 'zustand/vanilla';
import type { Layer } from '#animation/document';
import { sameJson } from '#platform';
import type { FillEditEvent, LayerFill } from './FillEditEvent';

export type FillEdits = ReturnType<typeof createFillEdits>;

export interface FillInput {
  layer: Layer;
  onChange(event: FillEditEvent): void;
}

/** The control whose changes form one edit, and what is typed in it. */
interface FillEditState {
  control: string | null;
  text: string | null;
}

/** Turns what the controls of a fill do into edits: all changes of one control, until it is left, are one. `name` tells editors apart. */
export function createFillEdits(name: string, input: FillInput) {
  const store = createStore<FillEditState>(() => ({ control: null, text: null }));
  let count = 0;
  /** The last fill that the open edit has sent; none before the first. */
  let written: LayerFill | null = null;

  function send(phase: 'start' | 'commit' | 'cancel') {
    input.onChange({ id: `${name}-${count}`, phase });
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

  return {
    store,
    begin,
    commit,
    cancel,
    /** Closes the edit without a word: its owner has ended it. */
    drop,

    /** Shows another fill. Without a control the change is an edit of its own. */
    apply(patch: LayerFill, control?: string) {
      if (input.layer.locked || sameFill(patch, written ?? input.layer)) return;
      begin(control ?? 'instant');
      if (!written) send('start');
      written = patch;
      input.onChange({ id: `${name}-${count}`, phase: 'update', patch });
      if (!control) commit();
    },

    type(text: string) {
      store.setState({ text });
    },

    /** Must get every new value of the owner. A fill that somebody else has changed meanwhile ends the edit. */
    follow(next: FillInput) {
      const { layer } = input;
      input = next;
      const isForeign = !sameFill(next.layer, layer) && !(written && sameFill(next.layer, written));
      if (isForeign && store.getState().control) cancel();
    },
  };
}

function sameFill(a: LayerFill, b: LayerFill): boolean {
  return a.fill === b.fill && sameJson(a.fillGradient, b.fillGradient);
}

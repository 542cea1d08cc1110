import { isDrag } from '#platform';
import type { TimelineCore } from '../panel/TimelineCore';

export type LayerChoice = ReturnType<typeof createLayerChoice>;

interface LongPress {
  pointerId: number;
  x: number;
  y: number;
  timer: ReturnType<typeof setTimeout>;
  /** It has lasted long enough, and chooses once the finger is lifted. */
  hasRested?: true;
}

/** Choosing several layers: a long press begins it, then every click adds or removes one. Shift, Ctrl and Cmd do so at once. */
export function createLayerChoice(core: TimelineCore) {
  let pending: LongPress | null = null;
  /** A long press has just chosen a layer, and the click at its end says nothing new. */
  let hasChosenByPress = false;

  /** What shows of the selected layer stays open, so that no row slips away under the hand that has begun to choose. */
  function choose(layerIds: readonly string[]) {
    const { selected, layerSelection, onLayerSelection } = core.input;
    const { expanded, folded } = core.store.getState();
    if (!layerSelection && selected && selected !== folded)
      core.store.setState({ expanded: new Set([...expanded, selected]) });
    onLayerSelection?.(layerIds);
  }

  /** A single selected layer is the first of several. */
  function toggle(layerId: string) {
    const { selected, layerSelection } = core.input;
    const chosen = layerSelection ?? (selected === null ? [] : [selected]);
    const rest = chosen.filter((id) => id !== layerId);
    choose(rest.length < chosen.length ? rest : [...chosen, layerId]);
  }

  function cancel() {
    clearTimeout(pending?.timer);
    pending = null;
  }

  /** Whether a click is only the end of a long press, wherever it comes down. */
  function takesClick(): boolean {
    const isTaken = hasChosenByPress;
    hasChosenByPress = false;
    return isTaken;
  }

  function begin({ pointerId, clientX: x, clientY: y }: Pointer, onLong: () => void) {
    pending = { pointerId, x, y, timer: setTimeout(onLong, longPressMs) };
  }

  function chooseByPress(layerIds: readonly string[]) {
    hasChosenByPress = true;
    core.input.onSelectKeys([]);
    choose(layerIds);
  }

  return {
    cancel,
    takesClick,

    /** `onChosen` is called when the press has lasted long enough. */
    press(layerId: string, event: PressOnLayer, onChosen: () => void) {
      cancel();
      hasChosenByPress = false;
      const { layerSelection, onLayerSelection } = core.input;
      if (!onLayerSelection || layerSelection || !event.isPrimary || event.button !== 0 || isAdding(event)) return;
      begin(event, () => {
        pending = null;
        onChosen();
        chooseByPress([layerId]);
      });
    },

    /** A finger on a layer's bar. It may still go through time, which must not move the layer, so it chooses no sooner than it is lifted. */
    pressBar(event: PressOnLayer) {
      cancel();
      hasChosenByPress = false;
      if (!core.input.onLayerSelection || !event.isPrimary) return;
      begin(event, () => {
        if (pending) pending = { ...pending, hasRested: true };
      });
    },

    liftFromBar(layerId: string) {
      const hasRested = pending?.hasRested;
      cancel();
      if (hasRested) chooseByPress([...(core.input.layerSelection ?? []), layerId]);
    },

    move({ pointerId, pointerType, clientX, clientY }: Pointer) {
      if (pending?.pointerId !== pointerId) return;
      if (isDrag(clientX - pending.x, clientY - pending.y, pointerType === 'touch')) cancel();
    },

    /** What a click on a layer's bar means: only with Shift, Ctrl or Cmd it adds or removes. */
    clickBar(layerId: string, event: Modifiers, act: () => void) {
      if (core.input.onLayerSelection && isAdding(event)) toggle(layerId);
      else act();
    },

    /** What a click means while layers may be chosen; without that it does `act`. */
    click(layerId: string, event: Modifiers, act: () => void) {
      if (takesClick()) return;
      const { layerSelection, onLayerSelection } = core.input;
      if (onLayerSelection && (layerSelection || isAdding(event))) toggle(layerId);
      else act();
    },
  };
}

const longPressMs = 320;

interface Modifiers {
  shiftKey: boolean;
  ctrlKey: boolean;
  metaKey: boolean;
}

interface Pointer {
  pointerId: number;
  pointerType: string;
  clientX: number;
  clientY: number;
}

interface PressOnLayer extends Pointer, Modifiers {
  isPrimary: boolean;
  button: number;
}

function isAdding({ shiftKey, ctrlKey, metaKey }: Modifiers): boolean {
  return shiftKey || ctrlKey || metaKey;
}

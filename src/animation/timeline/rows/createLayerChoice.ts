import type { TimelineCore } from '../panel/TimelineCore';

export type LayerChoice = ReturnType<typeof createLayerChoice>;

interface LongPress {
  pointerId: number;
  x: number;
  y: number;
  timer: ReturnType<typeof setTimeout>;
}

/** Choosing several layers: a long press begins it, then every click adds or removes one. Shift, Ctrl and Cmd do so at once. */
export function createLayerChoice(core: TimelineCore) {
  let pending: LongPress | null = null;
  /** The layer that a long press has just chosen: the click at its end says nothing new. */
  let chosenByPress: string | null = null;

  function toggle(layerId: string) {
    const chosen = core.input.layerSelection ?? [];
    const rest = chosen.filter((id) => id !== layerId);
    core.input.onLayerSelection?.(rest.length < chosen.length ? rest : [...chosen, layerId]);
  }

  function cancel() {
    clearTimeout(pending?.timer);
    pending = null;
  }

  return {
    cancel,

    /** `onChosen` is called when the press has lasted long enough. */
    press(layerId: string, event: PressOnLayer, onChosen: () => void) {
      cancel();
      chosenByPress = null;
      const { layerSelection, onLayerSelection } = core.input;
      if (!onLayerSelection || layerSelection || !event.isPrimary || event.button !== 0 || isAdding(event)) return;
      const timer = setTimeout(() => {
        pending = null;
        chosenByPress = layerId;
        onChosen();
        core.input.onSelectKeys([]);
        core.input.onLayerSelection?.([layerId]);
      }, longPressMs);
      pending = { pointerId: event.pointerId, x: event.clientX, y: event.clientY, timer };
    },

    move({ pointerId, clientX, clientY }: Pick<PressOnLayer, 'pointerId' | 'clientX' | 'clientY'>) {
      if (pending?.pointerId === pointerId && Math.hypot(clientX - pending.x, clientY - pending.y) >= 4) cancel();
    },

    /** What a click means while layers may be chosen; without that it does `act`. */
    click(layerId: string, event: Modifiers, act: () => void) {
      const isEndOfPress = chosenByPress === layerId;
      chosenByPress = null;
      if (isEndOfPress) return;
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

interface PressOnLayer extends Modifiers {
  pointerId: number;
  isPrimary: boolean;
  button: number;
  clientX: number;
  clientY: number;
}

function isAdding({ shiftKey, ctrlKey, metaKey }: Modifiers): boolean {
  return shiftKey || ctrlKey || metaKey;
}

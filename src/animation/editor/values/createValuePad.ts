import {
  type AnimatableProperty,
  animatableProperties,
  type Layer,
  layerPoseAt,
  withProperty,
} from '#animation/document';
import type { EditPhase, PropertyValues } from '#animation/timeline';
import { sameJson } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { changeLayer, type Selection } from '../document/Edit';
import type { Editor } from '../Editor';
import { findKeys } from '../keys/findKeys';
import { findEditableLayer, findLayer } from '../layers/findLayer';
import { currentFrameTime } from '../playback/currentFrameTime';
import { handSetKey } from './withValueForAll';
import { lacksStrokeColor, withValuesAt } from './withValuesAt';

/** An open edit of the value pad. Its steps are worked out from the layer as it was, so they never add up. */
export interface ValuePad {
  layer: Layer;
  /** Seconds, on the frame grid. */
  at: number;
  autoKey: boolean;
  compositionId: string | null;
  /** What it has changed so far. Everything else on the layer may change meanwhile, and stays. */
  moved: ReadonlySet<AnimatableProperty>;
}

export function createValuePad(editor: Editor) {
  const { openEdits } = editor;

  function openPad(layerId: string): PropertyValues | undefined {
    revertValuePad();
    const layer = findEditableLayer(editor, layerId);
    if (!layer) return;
    const { compositionId, autoKey } = editor.state;
    const at = currentFrameTime(editor.state);
    editor.store.setState({ playing: false, selectedLayerId: layerId });
    openEdits.pad = { layer, at, autoKey, compositionId, moved: new Set() };
    return layerPoseAt(layer, at);
  }

  /**
   * One step of the value pad. "start" returns the values it starts from, or nothing when the layer can't be edited.
   * Only what the pad really moved is written, so that resting properties get no keys.
   */
  function adjustLayerValues(
    layerId: string,
    values: PropertyValues,
    phase: EditPhase,
    shown?: AnimatableProperty,
  ): PropertyValues | undefined {
    if (phase === 'start') return openPad(layerId);
    const { pad } = openEdits;
    const { compositionId } = editor.state;
    if (pad?.layer.id !== layerId) return;
    const current = findLayer(editor, layerId);
    if (pad.compositionId !== compositionId || !current) {
      openEdits.pad = null;
      return;
    }
    if (phase === 'cancel' || current.locked) {
      revertValuePad();
      return;
    }
    const result = adjustedLayer(pad, values, editor.state);
    const changed = animatableProperties.filter(
      (property) => result[property] !== pad.layer[property] || result.tracks[property] !== pad.layer.tracks[property],
    );
    const moved = new Set([...pad.moved, ...changed]);
    if (phase === 'update') {
      openEdits.pad = { ...pad, moved };
      putValues(result, moved);
      return;
    }
    revertValuePad();
    if (!sameJson(result, pad.layer)) putValues(result, moved, keysAt(result, moved, pad.at, shown));
  }

  /**
   * The keys that the pad has written. The main one is of the property that the timeline shows, which goes on to show it: where that has got none, none is
   * chosen.
   */
  function keysAt(
    layer: Layer,
    properties: ReadonlySet<AnimatableProperty>,
    time: number,
    shown?: AnimatableProperty,
  ): Partial<Selection> {
    const inOrder = [...properties].sort((one, other) => Number(one === shown) - Number(other === shown));
    const selectedKeys = findKeys([layer], inOrder, (track) => handSetKey(track, time, editor.state.view.fps));
    if (!selectedKeys.length) return {};
    return { selectedKeys: shown && selectedKeys.at(-1)?.property !== shown ? [] : selectedKeys };
  }

  /** Gives the layer as it is now these properties of another state: as one undo step with what is selected then, or only to look at. */
  function putValues(source: Layer, properties: ReadonlySet<AnimatableProperty>, selection?: Partial<Selection>): void {
    const change = changeLayer(source.id, (layer) => {
      const changed = [...properties].reduce((result, property) => withProperty(result, property, source), layer);
      // The first width of a stroke brings a colour, which goes with it.
      const isFirst = properties.has('strokeWidth') && [layer, source].some(lacksStrokeColor);
      return isFirst ? { ...changed, stroke: source.stroke } : changed;
    });
    editor.document.edit({
      label: 'Изменение слоя',
      change,
      isStep: selection !== undefined,
      ...(selection && { selection }),
    });
  }

  /** Ends the open edit of the value pad with its values as they were before. */
  function revertValuePad(): void {
    const { pad } = openEdits;
    openEdits.pad = null;
    if (!pad?.moved.size || pad.compositionId !== editor.state.compositionId) return;
    if (editor.state.view.layers.some(({ id }) => id === pad.layer.id)) putValues(pad.layer, pad.moved);
  }

  return { adjustLayerValues, revertValuePad };
}

function adjustedLayer(
  { layer, at, autoKey }: ValuePad,
  values: PropertyValues,
  { view: { fps }, selectedKeys, soleProperty }: AnimationEditorState,
): Layer {
  const pose = layerPoseAt(layer, at);
  const moved: PropertyValues = {};
  for (const property of animatableProperties) {
    const value = values[property];
    if (value !== undefined && Math.abs(value - pose[property]) >= 1e-10) moved[property] = value;
  }
  // An arrow key says one of them alone.
  const isDragged = values.x !== undefined && values.y !== undefined;
  return withValuesAt(layer, moved, { time: at, fps, autoKey, selectedKeys, soleProperty, isDragged });
}

import { type AnimationProject, type Layer, layerOutline, layerPointToParent, layerPoseAt } from '#animation/document';
import { type Box, boxAround, type Vector } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';
import { chosenLayers } from '../layers/chosenLayers';
import { isDraggable } from '../layers/isShown';
import { ownBounds, shownBounds } from '../layers/shownBounds';
import type { CanvasGesture, CanvasMode } from './CanvasGesture';
import { collectSnapTargets } from './snapping/collectSnapTargets';
import type { SnapContext } from './snapping/snapDelta';
import { boxCorner, boxSide } from './transform/boxHandles';
import { screenScale } from './view/screenScale';

/** A drag that begins now. A tool that draws takes hold of no layer. */
export function startGesture(
  { state, view }: Editor,
  event: PointerEvent,
  mode: CanvasMode,
  layer: Layer | null,
  index: number,
): CanvasGesture {
  const movingLayers = layer ? layersThatMove(state, mode, layer) : [];
  const handleBox = layer && handleBoxOf(mode, movingLayers, state);
  const gesture: CanvasGesture = {
    mode,
    pointerId: event.pointerId,
    pressed: [event.clientX, event.clientY],
    start: mode === 'draw' ? view.newPointAt(event) : view.pointAt(event),
    view: state.view,
    penPoints: state.penPoints,
    layer,
    movingLayers,
    handleBox,
    index,
    initialTime: state.time,
    selectedKeys: state.selectedKeys,
    handleStart: layer && handlePoint(mode, movingLayers, handleBox, index, state.time),
    snap: null,
    moved: false,
    changed: false,
  };
  return { ...gesture, snap: layer && snapContextOf(gesture, layer, screenScale(state)) };
}

/** Layers chosen together move and grow together. */
function layersThatMove(state: AnimationEditorState, mode: CanvasMode, layer: Layer): Layer[] {
  const chosen = mode === 'move' || mode === 'scale' ? chosenLayers(state) : [];
  return chosen.includes(layer) ? chosen.filter((other) => isDraggable(other, state.time)) : [layer];
}

function handleBoxOf(mode: CanvasMode, layers: readonly Layer[], { time, view }: AnimationEditorState): Box | null {
  if (mode !== 'scale' && mode !== 'side') return null;
  if (layers.length > 1) return boxAround(layers.map((layer) => shownBounds(layer, time, view)));
  return ownBounds(layers[0], time, view);
}

function handlePoint(
  mode: CanvasMode,
  layers: readonly Layer[],
  box: Box | null,
  index: number,
  time: number,
): Vector | null {
  if (box && layers.length > 1) return boxCorner(box, index);
  const pose = layerPoseAt(layers[0], time);
  if (box) return layerPointToParent(pose, (mode === 'side' ? boxSide : boxCorner)(box, index));
  if (mode !== 'node' && mode !== 'in' && mode !== 'out') return null;
  const { v, i, o } = layerOutline(pose);
  const [x, y] = v[index];
  const [dx, dy] = mode === 'node' ? [0, 0] : (mode === 'in' ? i : o)[index];
  return layerPointToParent(pose, [x + dx, y + dy]);
}

function snapContextOf(gesture: CanvasGesture, layer: Layer, scale: number): SnapContext | null {
  const { mode, movingLayers, view, initialTime, handleStart, index } = gesture;
  const isPoint = mode === 'node';
  if (mode !== 'move' && !(handleStart && (isPoint || mode === 'scale' || mode === 'side'))) return null;
  const others: AnimationProject = {
    ...view,
    layers: view.layers.filter((other) => other === layer || !movingLayers.includes(other)),
  };
  const targets = collectSnapTargets(others, initialTime, layer.id, isPoint ? index : undefined);
  if (handleStart) return { targets, scale, anchors: [[handleStart[0]], [handleStart[1]]] };
  const { minX, minY, maxX, maxY } = shownBounds(layer, initialTime, view);
  const anchors = [
    [(minX + maxX) / 2, minX, maxX],
    [(minY + maxY) / 2, minY, maxY],
  ] as const;
  return { targets, scale, anchors };
}

import {
  type AnimationProject,
  boxAround,
  type Layer,
  layerBounds,
  layerOutline,
  layerPointToParent,
  layerPoseAt,
  type Vector,
} from '#animation/document';
import type { Editor } from '../Editor';
import type { EditorState } from '../EditorState';
import { chosenLayers } from '../layers/chosenLayers';
import { isDraggable } from '../layers/isShown';
import type { CanvasGesture, CanvasMode } from './CanvasGesture';
import { collectSnapTargets } from './snapping/collectSnapTargets';
import type { SnapContext } from './snapping/snapDelta';
import { boxCorner, boxSide, ownBounds } from './transform/boxHandles';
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
  const gesture: CanvasGesture = {
    mode,
    pointerId: event.pointerId,
    start: view.pointAt(event),
    view: state.view,
    penPoints: state.penPoints,
    layer,
    movingLayers,
    index,
    initialTime: state.time,
    handleStart: layer && handlePoint(mode, movingLayers, index, state.time),
    snap: null,
    moved: false,
    changed: false,
  };
  return { ...gesture, snap: layer && snapContextOf(gesture, layer, screenScale(state)) };
}

/** Layers chosen together move and grow together. */
function layersThatMove(state: EditorState, mode: CanvasMode, layer: Layer): Layer[] {
  const chosen = mode === 'move' || mode === 'scale' ? chosenLayers(state) : [];
  return chosen.includes(layer) ? chosen.filter((other) => isDraggable(other, state.time)) : [layer];
}

function handlePoint(mode: CanvasMode, layers: readonly Layer[], index: number, time: number): Vector | null {
  const poses = layers.map((layer) => layerPoseAt(layer, time));
  if (mode === 'scale' && poses.length > 1) return boxCorner(boxAround(poses.map(layerBounds)), index);
  const [pose] = poses;
  if (mode === 'scale') return layerPointToParent(pose, boxCorner(ownBounds(pose), index));
  if (mode === 'side') return layerPointToParent(pose, boxSide(ownBounds(pose), index));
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
  const { minX, minY, maxX, maxY } = layerBounds(layerPoseAt(layer, initialTime));
  const anchors = [
    [(minX + maxX) / 2, minX, maxX],
    [(minY + maxY) / 2, minY, maxY],
  ] as const;
  return { targets, scale, anchors };
}

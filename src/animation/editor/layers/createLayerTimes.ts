import {
  type AnimationProject,
  frameIndexAt,
  type Layer,
  lastFrameTime,
  mapLayerTracks,
  snapToNearFrame,
  splitLayerAtTime,
  splitTimeInLayer,
  type Track,
  withLayerEnd,
} from '#animation/document';
import type { LayerTimePart } from '#animation/timeline';
import { clamp, isSameNumber } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { theseLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { changeChosenLayers } from './changeChosenLayers';
import { chosenLayers, editableChoice } from './chosenLayers';
import { changeWhole, cutOffEnd, keepPushedOut, noteCutOffEnd, shownPart, wholeTrack } from './pushedOut';
import { withNewEnd } from './withNewEnd';
import { withNewStart } from './withNewStart';

/** An end of the time in which a layer shows. */
type Edge = 'in' | 'out';

type Moment = Pick<AnimationEditorState, 'time' | 'view'>;

export function createLayerTimes(editor: Editor) {
  const changeTime = (change: (layer: Layer, state: AnimationEditorState) => Layer | undefined) =>
    changeChosenLayers(editor, 'Время слоя', (layer) => change(layer, editor.state) ?? layer);
  editor.store.subscribe(({ view }, before) => {
    if (view.layers !== before.view.layers) keepPushedOut(view, before.view);
  });

  return {
    /** Cuts the chosen layers that show on both sides of the playhead, and selects their second parts. */
    splitSelectedLayer(): void {
      const { view, time, isReadOnly } = editor.state;
      const chosen = chosenLayers(editor.state);
      if (!chosen.length || isReadOnly) return;
      editor.store.setState({ playing: false });
      try {
        const cut = chosen.filter((layer) => splitTimeInLayer(layer, view.fps, time) !== undefined);
        let project = view;
        const rights: string[] = [];
        // Where none can be cut, the first one says why.
        for (const layer of cut.length ? cut : chosen) {
          const split = splitLayerAtTime(project, layer.id, time);
          const rightOf = (whole: Layer) => splitLayerAtTime({ ...view, layers: [whole] }, layer.id, time).right;
          const right = changeWhole(layer, view, rightOf);
          const layers = split.project.layers.map((each) => (each === split.right ? right : each));
          project = { ...split.project, layers };
          rights.push(right.id);
        }
        const edit = { label: 'Разрезание слоя', change: () => project, selection: theseLayers(rights) };
        if (editor.document.edit(edit)) editor.screen.notify('Слой разрезан');
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },
    /** Moves one end of the layer's time to the playhead. Of several layers, those stay as they are of which hardly anything would be left. */
    trimSelectedLayer: (edge: Edge) =>
      changeTime((layer, state) => {
        const hasRest = edge === 'in' ? state.time < layer.outPoint : state.time > layer.inPoint;
        return hasRest || editableChoice(state).length === 1 ? trimLayer(layer, edge, state) : undefined;
      }),
    /** Moves the whole layer in time, with its keys, until this end is at the playhead. What fills the film can begin later, as when it is dragged. */
    slideSelectedLayer: (edge: Edge) =>
      changeTime((layer, { time, view }) => {
        const way = frameIndexAt(time, view.fps) / view.fps - layer[`${edge}Point`];
        return edge === 'in' ? slideTogether([layer], way, view)(layer) : slideLayer(layer, layer.inPoint + way, view);
      }),
    /**
     * One step of dragging a layer in time, or one end of it, by `delta` seconds from where it was, together with those that are chosen with it.
     * The final one ends the drag.
     */
    dragLayerTime(layerId: string, part: LayerTimePart, delta: number, final: boolean): void {
      const { selectedLayerIds } = editor.state;
      const ids = selectedLayerIds?.includes(layerId) ? selectedLayerIds : [layerId];
      editor.keys.dragStep('Время слоя', final, (view) => {
        const dragged = view.layers.filter((layer) => !layer.locked && ids.includes(layer.id));
        const change =
          part === 'whole'
            ? slideTogether(dragged, delta, view)
            : (layer: Layer) => trimLayer(layer, part, { time: layer[`${part}Point`] + delta, view });
        const layers = view.layers.map((layer) => (dragged.includes(layer) && change(layer)) || layer);
        return { project: layers.every((layer, k) => layer === view.layers[k]) ? view : { ...view, layers } };
      });
    },
  };
}

/** The layer with one end of its time at the playhead, at least one frame long; nothing when that changes nothing. */
function trimLayer(layer: Layer, edge: Edge, { time, view }: Moment): Layer | undefined {
  const { fps, duration } = view;
  const frame = 1 / fps;
  const at = frameIndexAt(time, fps) / fps;
  const end =
    edge === 'in'
      ? Math.max(0, Math.min(layer.outPoint - frame, at))
      : Math.min(duration, Math.max(layer.inPoint + frame, at));
  const isThere = isSameNumber(end, layer[`${edge}Point`]);
  if (edge === 'in') return isThere ? undefined : withNewStart(layer, end, view);
  const ended = withNewEnd(layer, end, view);
  // Older layers still show on the frame of their end, until they are trimmed there.
  return isThere && !ended.exclusiveEnd === !layer.exclusiveEnd ? undefined : ended;
}

/** The layer moved in time, with all that moves it, to begin at `start`; nothing when that changes nothing. */
function slideLayer(layer: Layer, start: number, view: AnimationProject): Layer | undefined {
  const length = Math.max(1 / view.fps, layer.outPoint - layer.inPoint);
  const inPoint = clamp(start, 0, Math.max(0, view.duration - length));
  return slidLayer(layer, inPoint - layer.inPoint, inPoint + length, view);
}

/**
 * How each of these layers moves in time when all go the same way, as far as each of them still shows. What is pushed beyond the end of the composition is
 * cut off there, and comes back with the layer; what fills the whole composition stays beside others. A single layer keeps its length until it has come to that end.
 */
function slideTogether(layers: readonly Layer[], delta: number, view: AnimationProject) {
  const { duration } = view;
  const isFilling = ({ inPoint, outPoint }: Layer) => inPoint <= 0 && outPoint >= duration;
  const [first, ...others] = layers;
  if (first && !others.length && first.outPoint < duration)
    return (layer: Layer) => slideLayer(layer, layer.inPoint + delta, view);
  const moving = layers.every(isFilling) ? layers : layers.filter((layer) => !isFilling(layer));
  const starts = moving.map(({ inPoint }) => inPoint);
  const way = clamp(delta, -Math.min(...starts), Math.max(0, lastFrameTime(view) - Math.max(...starts)));
  return (layer: Layer) => {
    if (!moving.includes(layer)) return undefined;
    const end = layer.outPoint + cutOffEnd(layer, duration) + way;
    const slid = slidLayer(layer, way, end, view);
    if (slid) noteCutOffEnd(slid, end - duration);
    return slid;
  };
}

function slidLayer(layer: Layer, way: number, end: number, { fps, duration }: AnimationProject): Layer | undefined {
  const inPoint = snapToNearFrame(layer.inPoint + way, fps);
  const delta = inPoint - layer.inPoint;
  if (Math.abs(delta) < 1e-6) return undefined;
  const slide = (track: Track): Track => {
    const moved = wholeTrack(track).map((key) => ({
      ...key,
      time: snapToNearFrame(key.time + delta, fps),
    }));
    return shownPart(moved, duration);
  };
  return withLayerEnd({ ...mapLayerTracks(layer, slide), inPoint }, snapToNearFrame(Math.min(duration, end), fps), {
    duration,
  });
}

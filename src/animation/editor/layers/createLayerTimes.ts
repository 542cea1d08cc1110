import {
  type AnimationProject,
  type CompositionFrame,
  frameIndexAt,
  keysWithin,
  type Layer,
  lastFrameTime,
  mapLayerTracks,
  motionKind,
  snapToNearFrame,
  splitLayerAtTime,
  splitTimeInLayer,
  type Track,
  withLayerEnd,
  withMovedEnd,
} from '#animation/document';
import type { LayerTimePart } from '#animation/timeline';
import { clamp, isDeepEqual, isSameNumber } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';
import { theseLayers } from '../document/Edit';
import type { Editor } from '../Editor';
import { changeChosenLayers } from './changeChosenLayers';
import { chosenLayers, editableChoice } from './chosenLayers';
import { cutKeysNotice } from './cutKeysNotice';
import { withNewStart } from './withNewStart';

/** An end of the time in which a layer shows. */
type Edge = 'in' | 'out';

type Moment = Pick<AnimationEditorState, 'time' | 'view'>;

export function createLayerTimes(editor: Editor) {
  const tellCutKeys = (layers: readonly Layer[]) => {
    const notice = cutKeysNotice(layers.map(wholeLayer), layers);
    if (notice) editor.screen.notify(notice);
  };
  const changeTime = (change: (layer: Layer, state: AnimationEditorState) => Layer | undefined) => {
    const changed: Layer[] = [];
    const isDone = changeChosenLayers(editor, 'Время слоя', (layer) => {
      const next = change(layer, editor.state);
      if (next) changed.push(next);
      return next ?? layer;
    });
    if (isDone) tellCutKeys(changed);
  };
  // A shared project makes its layers anew, also those that nobody has changed.
  editor.store.subscribe(({ view }, before) => {
    if (!editor.services.session || view.layers === before.view.layers) return;
    for (const former of before.view.layers) {
      const whole = wholeLayers.get(former);
      const layer = whole && view.layers.find(({ id }) => id === former.id);
      if (layer && layer !== former && isDeepEqual(layer, former)) wholeLayers.set(layer, whole);
    }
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
        for (const { id } of cut.length ? cut : chosen) {
          const split = splitLayerAtTime(project, id, time);
          project = split.project;
          rights.push(split.right.id);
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
      let slid: Layer[] = [];
      const isDone = editor.keys.dragStep('Время слоя', final, (view) => {
        const dragged = view.layers.filter((layer) => !layer.locked && ids.includes(layer.id));
        const change =
          part === 'whole'
            ? slideTogether(dragged, delta, view)
            : (layer: Layer) => trimLayer(layer, part, { time: layer[`${part}Point`] + delta, view });
        const layers = view.layers.map((layer) => (dragged.includes(layer) && change(layer)) || layer);
        slid = layers.filter((layer, k) => layer !== view.layers[k]);
        return { project: slid.length ? { ...view, layers } : view };
      });
      if (isDone) tellCutKeys(slid);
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
  const ended = withMovedEnd(layer, end, view);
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
  return (layer: Layer) =>
    moving.includes(layer) ? slidLayer(layer, way, wholeLayer(layer).outPoint + way, view) : undefined;
}

function slidLayer(layer: Layer, way: number, end: number, view: AnimationProject): Layer | undefined {
  const whole = wholeLayer(layer);
  const inPoint = snapToNearFrame(whole.inPoint + way, view.fps);
  const delta = inPoint - whole.inPoint;
  if (Math.abs(delta) < 1e-6) return undefined;
  const later = (time: number) => snapToNearFrame(time + delta, view.fps);
  const slide = (track: Track) => track.map((key) => ({ ...key, time: later(key.time) }));
  const slid = withLayerEnd({ ...mapLayerTracks(whole, slide), inPoint }, later(whole.outPoint), view);
  return shownPart(withEarlierEnd(slid, snapToNearFrame(end, view.fps), view), view);
}

/** Dragged layers with all that they had before the ends of their composition cut something off. It comes back with them, unless anything else has changed them. */
const wholeLayers = new WeakMap<Layer, Layer>();

const wholeLayer = (layer: Layer) => wholeLayers.get(layer) ?? layer;

/** What the view has room for. */
function shownPart(whole: Layer, view: AnimationProject): Layer {
  const { duration } = view;
  const ended = withEarlierEnd(whole, Math.min(duration, whole.outPoint), view);
  const shown = mapLayerTracks(ended, (track) => keysWithin(track, duration));
  wholeLayers.set(shown, whole);
  return shown;
}

/** The layer with an earlier end, at which its ready exit stays as it is. Keys that somebody has set give way to that. */
function withEarlierEnd(layer: Layer, end: number, view: AnimationProject): Layer {
  const seconds = layer.outPoint - end;
  if (seconds < 1e-6) return withLayerEnd(layer, end, view);
  const besideExit = (track: Track) => {
    const last = track.at(-1);
    if (!last || motionKind(last) !== 'exit' || !isSameNumber(last.time, layer.outPoint)) return track;
    const leaving = track[track.findLastIndex((key) => !motionKind(key)) + 1];
    return track.filter((key) => motionKind(key) || key.time < leaving.time - seconds);
  };
  return withMovedEnd(mapLayerTracks(layer, besideExit), end, view);
}

/**
 * The view after a `change` that makes it longer. Layers that were dragged against its former end have all of theirs again, as far as there is room now.
 * `project` is the one that the view belongs to.
 */
export function changeToLonger(
  view: AnimationProject,
  project: AnimationProject,
  change: (view: AnimationProject, project: AnimationProject) => AnimationProject,
): AnimationProject {
  const layers = view.layers.map(wholeLayer);
  const withAll = <Frame extends CompositionFrame>(frame: Frame): Frame =>
    frame.layers === view.layers ? { ...frame, layers } : frame;
  const { compositions } = project;
  const whole = { ...withAll(project), ...(compositions && { compositions: compositions.map(withAll) }) };
  const longer = change(withAll(view), whole);
  const wereDragged = view.layers.map((layer) => wholeLayers.has(layer));
  return { ...longer, layers: longer.layers.map((layer, k) => (wereDragged[k] ? shownPart(layer, longer) : layer)) };
}

import {
  type AnimationProject,
  animatableProperties,
  type CompositionFrame,
  changeOfAll,
  isAmount,
  type Keyframe,
  keysWithin,
  type Layer,
  layerKeys,
  mapLayerTracks,
  motionKind,
  storableValue,
  type Track,
  timeOfLayers,
  withLayerEnd,
} from '#animation/document';
import { isSameNumber } from '#basics';

/** What was left of tracks whose keys a slide has pushed out of the composition, and all of them: whoever slides the layer back gets them again. */
const wholeTracks = new WeakMap<Track, Track>();

/** The same for the ends of layers: how many seconds of a layer with these tracks lie beyond the end of the composition. */
const cutOffEnds = new WeakMap<Layer['tracks'], number>();

/** The track with the keys that were pushed out of the composition. */
export function wholeTrack(track: Track): Track {
  return wholeTracks.get(track) ?? track;
}

/** What the composition has room for. */
export function shownPart(track: Track, duration: number): Track {
  const shown = keysWithin(track, duration);
  if (shown !== track) wholeTracks.set(shown, track);
  return shown;
}

/** How many seconds of the layer lie beyond the end of the composition. */
export function cutOffEnd({ tracks, outPoint }: Layer, duration: number): number {
  return outPoint < duration ? 0 : (cutOffEnds.get(tracks) ?? 0);
}

export function noteCutOffEnd({ tracks }: Layer, seconds: number): void {
  if (seconds > 0) cutOffEnds.set(tracks, seconds);
}

/** The layer with what lies beyond the end of the composition. */
export function wholeLayer(layer: Layer, { duration }: Pick<AnimationProject, 'duration'>): Layer {
  const cutOff = cutOffEnd(layer, duration);
  if (!cutOff) return layer;
  const end = duration + cutOff;
  return withLayerEnd(mapLayerTracks(layer, wholeTrack), end, { duration: end });
}

/** The layer after a change of all of it, as far as there is `room`. */
export function changeWhole(
  layer: Layer,
  view: Pick<AnimationProject, 'duration'>,
  change: (whole: Layer) => Layer,
  room = view.duration,
): Layer {
  const former = wholeLayer(layer, view);
  const whole = change(former);
  return former === layer ? whole : shownLayer(whole, room);
}

/** What there is `room` for of a whole layer. */
export function shownLayer(whole: Layer, room: number): Layer {
  const shown = mapLayerTracks(whole, (track) => shownPart(track, room));
  noteCutOffEnd(shown, whole.outPoint - room);
  return withLayerEnd(shown, Math.min(room, whole.outPoint), { duration: room });
}

/**
 * The view after a `change` of its duration, which may be that of its groups, too. It is made with all that the layers have, also beyond the ends of their
 * compositions, and then as much shows as there is room for. `project` is the one that the view belongs to.
 */
export function changeWholeView(
  view: AnimationProject,
  project: AnimationProject,
  change: (view: AnimationProject, project: AnimationProject) => AnimationProject,
): AnimationProject {
  const formerly = new Map<Layer, { layer: Layer; duration: number }>();
  // The project knows the view by its layers.
  const wholes = new Map<readonly Layer[], readonly Layer[]>();
  const allLayers = (frame: CompositionFrame) => {
    const layers = mapLayers(frame.layers, (layer) => {
      const whole = wholeLayer(layer, frame);
      if (whole !== layer) formerly.set(whole, { layer, duration: frame.duration });
      return whole;
    });
    wholes.set(frame.layers, layers);
    return layers;
  };
  const shownLayers = ({ layers, duration }: CompositionFrame) =>
    mapLayers(layers, (layer) => {
      const former = formerly.get(layer);
      if (former?.duration === duration) return former.layer;
      return former || timeOfLayers([layer]) > duration ? shownLayer(layer, duration) : layer;
    });
  const withAll = (each: AnimationProject) =>
    withLayersOf(each, (frame) => wholes.get(frame.layers) ?? allLayers(frame));
  return withLayersOf(change(withAll(view), withAll(project)), shownLayers);
}

/** The same list when nothing changes in it. */
function mapLayers(layers: readonly Layer[], change: (layer: Layer) => Layer): readonly Layer[] {
  const changed = layers.map(change);
  return changed.every((layer, place) => layer === layers[place]) ? layers : changed;
}

function withLayersOf(
  project: AnimationProject,
  layersOf: (frame: CompositionFrame) => readonly Layer[],
): AnimationProject {
  const changed = <Frame extends CompositionFrame>(frame: Frame): Frame => {
    const layers = layersOf(frame);
    return layers === frame.layers ? frame : { ...frame, layers };
  };
  const { compositions } = project;
  return { ...changed(project), ...(compositions && { compositions: compositions.map(changed) }) };
}

/** Has layers that an edit leaves at their time keep what they have beyond the end, whatever else it does to them but for an exit: they end with that. */
export function keepPushedOut(view: AnimationProject, before: AnimationProject): void {
  for (const former of before.layers.filter(hasPushedOut)) {
    const layer = view.layers.find(({ id }) => id === former.id);
    if (!layer || former.inPoint !== layer.inPoint || former.outPoint !== layer.outPoint) continue;
    if (hasNewExit(layer, former)) continue;
    if (!cutOffEnds.has(layer.tracks)) noteCutOffEnd(layer, cutOffEnds.get(former.tracks) ?? 0);
    const tracks = tracksByName(former);
    for (const [name, track] of tracksByName(layer)) {
      const shown = tracks.get(name);
      const whole = shown && wholeTracks.get(shown);
      if (whole && !wholeTracks.has(track)) wholeTracks.set(track, withRest(track, shown, whole, name));
    }
  }
}

/** Whether anything of the layer lies beyond the end. Few have that, and each step of a drag asks. */
function hasPushedOut(layer: Layer): boolean {
  return cutOffEnds.has(layer.tracks) || [...tracksByName(layer).values()].some((track) => wholeTracks.has(track));
}

function hasNewExit(layer: Layer, former: Layer): boolean {
  const known = new Set(layerKeys(former).map(({ id }) => id));
  return layerKeys(layer).some((key) => !known.has(key.id) && motionKind(key) === 'exit');
}

function tracksByName({ tracks, effects = [] }: Layer): ReadonlyMap<string, Track> {
  const named = [{ id: '', tracks }, ...effects].flatMap(({ id, tracks }) =>
    Object.entries(tracks).map(([name, track = []]): [string, Track] => [`${id} ${name}`.trim(), track]),
  );
  return new Map(named);
}

/** An edited track with what `whole` has beyond the part of it that was `shown`, which goes along where the edit has changed all of that. */
function withRest(track: Track, shown: Track, whole: Track, name: string): Track {
  const known = new Map(whole.map((key) => [key.id, key]));
  const formerly = new Map(shown.map((key) => [key.id, key]));
  const change = changeOfShown(track, shown, whole, name);
  const kept = track.flatMap((key) => {
    const [former, own] = [formerly.get(key.id), known.get(key.id)];
    // The key at the end stood for the rest, and the curve before it was parted there.
    if (former && !own) return key === former || (change && key.time === former.time) ? [] : [key];
    return [former && own ? withCurveOf(key, former, own) : key];
  });
  const rest = whole.filter(({ id }) => !formerly.has(id));
  return [...kept, ...(change ? rest.map((key) => ({ ...key, value: change(key.value) })) : rest)];
}

/** How an edit has changed every value of a property that was shown, as it does when a layer with a ready motion is moved; nothing where it didn't. */
function changeOfShown(track: Track, shown: Track, whole: Track, name: string) {
  const property = animatableProperties.find((each) => each === name);
  const { id, value } = shown.find((key) => key.value) ?? shown[0];
  const values = new Map(track.map((key) => [key.id, key.value]));
  const change = property && changeOfAll(whole, value, values.get(id) ?? value, isAmount[property]);
  if (!change) return undefined;
  const changed = (before: number) => storableValue(property, change(before));
  return shown.every((key) => isSameNumber(values.get(key.id) ?? Number.NaN, changed(key.value))) ? changed : undefined;
}

/** The key with the curve of `own`, unless somebody has given it another one than the `former` key had. */
function withCurveOf(key: Keyframe, former: Keyframe, own: Keyframe): Keyframe {
  if (key.easing !== former.easing || key.bezier !== former.bezier) return key;
  const { bezier: _, ...rest } = key;
  return { ...rest, easing: own.easing, ...(own.bezier && { bezier: own.bezier }) };
}

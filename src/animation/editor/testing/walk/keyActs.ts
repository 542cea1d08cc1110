/*
 * Drives the timeline and the curves with random input: playback, selecting, dragging, easing,
 * copying and deleting keys, and bending tracks. Simple acts call one editor method, while
 * gestures begin with a press or a start and then hand their move, release and cancel steps to
 * drag. Refs to keys are resolved against the current view, and a pick that finds nothing either
 * ends the act or is passed on as an empty id. Both kinds of curve go through editTrack, which
 * carries the working keys from one move to the next.
 */
import { easingPresets, type Track } from '#animation/document';
import type { TrackStep } from '#animation/timeline';
import { timelineCallbacks } from '../../screen/timeline/timelineCallbacks';
import { timelineOf } from './timelineOf';
import {
  type Act,
  anyKeys,
  anyLayer,
  anyProperty,
  anyTime,
  anyValue,
  drag,
  layerWithEffects,
  type Walker,
} from './Walker';

/** Keys on the timeline. */
export const keyActs: Record<string, Act> = {
  seek: (walker) => walker.editor.playback.seekTime(anyTime(walker)),
  play({ editor }) {
    editor.playback.togglePlayback();
  },
  'toggle a key': (walker) => {
    walker.editor.keys.toggleKeyAtPlayhead(anyLayer(walker)?.id ?? '', anyProperty(walker));
  },
  'toggle paired keys': (walker) =>
    walker.editor.keys.togglePairedKeys(anyLayer(walker)?.id ?? '', walker.chance.pick(['position', 'scale'])),
  'select keys': (walker) => timelineCallbacks(walker.editor).onSelectKeys(anyKeys(walker, 6)),
  'drag keys'(walker) {
    const { editor, chance } = walker;
    const { keyDrag, barDrag } = timelineOf(editor);
    const { view } = editor.state;
    // A selected ref can lack a property, and the lookup below needs one to find the track.
    const selectedKeys = editor.state.selectedKeys.filter((key) => key.property !== undefined);
    const [ref] = selectedKeys.length && chance.is(0.5) ? [chance.pick(selectedKeys)] : anyKeys(walker, 1);
    const layer = view.layers.find(({ id }) => id === ref?.layerId);
    // A ref names its key by layer, property and id. One that no longer matches the view gives
    // undefined, and the act ends before it touches a gesture.
    const key = ref && layer?.tracks[ref.property]?.find(({ id }) => id === ref.id);
    if (!key) return;
    // The browser has taken the last pointer away.
    keyDrag.cancel();
    barDrag.cancel();
    const focus = () => editor.playback.seekTime(key.time);
    const held = { altKey: chance.is(0.3), shiftKey: chance.is(0.1), hasCommand: chance.is(0.1) };
    // The answer of press decides whether a drag begins; when it is falsy, no move or release
    // follows.
    if (keyDrag.press({ ref, key, x: 0, focus, ...held }))
      drag(walker, () => keyDrag.move(chance.number(-500, 500), chance.is(0.2)), keyDrag.release, keyDrag.cancel);
  },
  'drag a layer’s bar'(walker) {
    const { editor, chance } = walker;
    const { barDrag, keyDrag } = timelineOf(editor);
    const layer = anyLayer(walker, ({ locked }) => !locked);
    if (!layer) return;
    keyDrag.cancel();
    barDrag.cancel();
    barDrag.press(layer, chance.pick(['in', 'out', 'whole']), 0);
    // Mostly by less than the film lasts, or each bar would be a frame long, or as long as can be.
    const reach = chance.pick([100, 100, 500]);
    // With a reach of 100 each move lies between -100 and 100; only one of the three choices above
    // is the wide 500.
    drag(walker, () => barDrag.move(chance.number(-reach, reach), chance.is(0.2)), barDrag.release, barDrag.cancel);
  },
  'ease keys'(walker) {
    const { editor, chance } = walker;
    const { easing, bezier } = chance.pick(easingPresets);
    editor.keys.easeKeys(anyKeys(walker), easing, bezier);
  },
  'hold or ease a key'(walker) {
    const [ref] = anyKeys(walker, 1);
    if (ref && walker.chance.is(0.5)) walker.editor.keys.toggleHoldKeys([ref]);
    else if (ref) walker.editor.keys.toggleKeyEasyEase(ref);
  },
  'duplicate or delete keys'(walker) {
    const { keys } = walker.editor;
    if (walker.chance.is(0.6)) keys.duplicateKeys(anyKeys(walker));
    else keys.deleteKeys(anyKeys(walker));
  },
  'copy a key to another layer'(walker) {
    const { editor } = walker;
    const [ref] = anyKeys(walker, 1);
    const key = editor.state.view.layers
      .find(({ id }) => id === ref?.layerId)
      ?.tracks[ref.property]?.find(({ id }) => id === ref.id);
    const target = anyLayer(walker);
    if (key && target) editor.keys.pasteKeys(target.id, [{ property: ref.property, key }], anyTime(walker));
  },
};

/** The curves of properties and of effects. */
export const graphActs: Record<string, Act> = {
  'bend a curve'(walker) {
    const { graph } = walker.editor;
    const [ref] = anyKeys(walker, 1);
    // Falls back to a random layer and property when there is no key to pick, so a track without
    // keys can be tried too.
    const layerId = ref?.layerId ?? anyLayer(walker)?.id ?? '';
    const property = ref?.property ?? anyProperty(walker);
    editTrack(
      walker,
      (...step) => graph.applyGraphTrackChange(layerId, property, ...step),
      () => anyValue(walker, property),
    );
  },
  'bend an effect’s curve'(walker) {
    const layer = layerWithEffects(walker);
    const effect = layer?.effects?.length ? walker.chance.pick(layer.effects) : undefined;
    if (!layer || !effect) return;
    const numbers = Object.keys(effect.params).filter((key) => typeof effect.params[key] === 'number');
    if (!numbers.length) return;
    const parameter = walker.chance.pick(numbers);
    editTrack(
      walker,
      (...step) => walker.editor.graph.applyEffectGraphTrackChange(layer.id, effect.id, parameter, ...step),
      () => Number(effect.params[parameter]),
    );
  },
};

type ChangeTrack = (...step: TrackStep) => Track | undefined;

/** Moves keys of the track, adds one or takes one away. */
function editTrack(walker: Walker, change: ChangeTrack, value: () => number): void {
  const { chance, editor } = walker;
  // A falsy answer to the start ends the act here, with no update, commit or cancel after it.
  let keys = change([], 'start');
  if (!keys) return;
  const move = () => {
    const time = anyTime(walker);
    // Keys within a millionth of the chosen time drop out, so that an added key replaces them
    // instead of sharing their time. With keys at 0, 1 and 2 and time 1, others holds 0 and 2; a
    // new key at 1 then joins them, or in about one case of five they stay as they are.
    const others = (keys ?? []).filter((key) => Math.abs(key.time - time) > 1e-6);
    const { easing, bezier } = chance.pick(easingPresets);
    const added = { id: `walk-${chance.whole(0, 1e9)}`, time, value: value(), easing, ...(bezier && { bezier }) };
    // Each move builds on the keys of the move before, and sorting keeps them in order of time
    // wherever the new one falls.
    keys = chance.is(0.2) ? others : [...others, added].sort((a, b) => a.time - b.time);
    change(keys, 'update', time);
  };
  drag(
    walker,
    move,
    () => change(keys ?? [], 'commit', editor.state.time),
    () => change([], 'cancel'),
  );
}

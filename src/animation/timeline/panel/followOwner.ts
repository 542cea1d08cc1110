/*
 * Compares the owner's new state with the one before and turns differences into changes of the
 * timeline's own state. A newly selected key is shown first, then a reveal request is answered,
 * and a followed view comes last, so it wins over both where they set the same fields. Both
 * `reveal` and `showView` write to the store in one step.
 */
import { animatableProperties, getEffectDefinition, sameKeyRef } from '#animation/document';
import { clamp } from '#basics';
import { openingParameterOf } from '../effects/openingParameterOf';
import type { KeyDrags } from '../keys/createKeyDrag';
import { maxTimelineZoom } from '../ruler/zoomAtPointer';
import type { TimelineViewState } from '../TimelineViewState';
import type { TimelineModes } from './createModes';
import { sameView } from './sameView';
import type { TimelineCore } from './TimelineCore';
import type { ShownInTimeline } from './TimelineOwner';

/** Answers what the owner asks for: a key that it has selected, something to reveal, somebody else's view. */
export function followOwner(core: TimelineCore, modes: TimelineModes, keyDrag: KeyDrags, before: ShownInTimeline) {
  const { input } = core;
  // Runs on every change of the owner, so a drag also ends when its layer gets locked midway.
  if (input.readOnly || core.layer()?.locked) keyDrag.cancel();

  const key = input.selectedKeys.at(-1);
  if (key && !sameKeyRef(key, before.selectedKeys.at(-1))) modes.showKey(key);

  const request = input.revealLayer;
  // Requests are compared as objects: the same object is answered once, while a new one with the
  // same ids opens the layer again.
  if (request && request !== before.revealLayer) reveal(core, request);

  const followed = input.collaboration?.followView;
  // Another selection makes the store fall back to nothing open, so an unchanged view has to be
  // applied again then.
  const isSame = followed && sameView(followed, before.collaboration?.followView) && input.selected === before.selected;
  if (followed && !isSame) showView(core, modes, followed);
}

const closed = { effect: null, isCurveOpen: false, isKeyEditorOpen: false };

function reveal({ store, input }: TimelineCore, { id, effectId }: { id: string; effectId?: string }) {
  const effect = input.project.layers.find((layer) => layer.id === id)?.effects?.find((one) => one.id === effectId);
  store.setState({
    ...closed,
    mode: effectId ? 'effects' : 'layer',
    effect: effect ? { layerId: id, effectId: effect.id, parameter: openingParameterOf(effect).key } : null,
  });
}

function showView(core: TimelineCore, modes: TimelineModes, view: TimelineViewState) {
  const { store, input } = core;
  const layer = core.layer();
  const { centerTime, zoom, scrollTop, mode, property } = view;
  const effect = layer?.effects?.find(({ id }) => id === view.effectId);
  const parameters = (effect && getEffectDefinition(effect.type)?.parameters) ?? [];
  const parameter = parameters.find(({ key }) => key === view.effectParameter) ?? parameters[0];
  // In a project of 10 seconds a center of 12 becomes 10, and a zoom of 0.5 becomes 1. Without a
  // finite center the view goes back to null, whereas a zoom that is not finite leaves the current
  // one.
  store.setState({
    centerTime: Number.isFinite(centerTime) ? clamp(Number(centerTime), 0, input.project.duration) : null,
    ...(Number.isFinite(zoom) && { zoom: clamp(zoom, 1, maxTimelineZoom) }),
    mode: layer ? mode : 'layers',
    effect: layer && effect && parameter ? { layerId: layer.id, effectId: effect.id, parameter: parameter.key } : null,
    isCurveOpen: !!view.curveOpen && !!layer && mode === 'property',
    isKeyEditorOpen: false,
  });
  if (layer && property && animatableProperties.includes(property)) modes.activate(layer.id, property);
  if (core.area && Number.isFinite(scrollTop)) core.area.scrollTop = Math.max(0, scrollTop);
}

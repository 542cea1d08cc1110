import { animatableProperties, clamp, getEffectDefinition, sameKeyRef } from '#animation/document';
import { openingParameterOf } from '../effects/openingParameterOf';
import type { KeyDrags } from '../keys/createKeyDrag';
import { maxTimelineZoom } from '../ruler/zoomAtPointer';
import type { TimelineViewState } from '../TimelineViewState';
import { isOverviewMode, type TimelineModes } from './createModes';
import { sameView } from './sameView';
import type { TimelineCore } from './TimelineCore';
import type { ShownInTimeline } from './TimelineOwner';

/** Brings the timeline to what its owner now shows: another selection, a request to reveal something, somebody else's view. */
export function followOwner(core: TimelineCore, modes: TimelineModes, keyDrag: KeyDrags, before: ShownInTimeline) {
  const { store, input } = core;
  const layer = core.layer();
  if (input.readOnly || layer?.locked) keyDrag.cancel();
  // A layer that an undo has brought back is selected anew.
  const isBack = layer && !before.project.layers.some(({ id }) => id === layer.id);
  if (input.selected !== before.selected || isBack) modes.onLayerSelected(input.selected);

  const key = input.selectedKeys.at(-1);
  if (key && !sameKeyRef(key, before.selectedKeys.at(-1))) {
    modes.activate(key.layerId, key.property);
    if (!isOverviewMode(store.getState().mode)) store.setState({ mode: 'property', effect: null });
  }

  const request = input.revealLayer;
  if (request && request !== before.revealLayer) reveal(core, request);
  const followed = input.collaboration?.followView;
  const isFollowing = followed && !sameView(followed, before.collaboration?.followView);
  if (followed && (isFollowing || input.selected !== before.selected)) showView(core, modes, followed);

  if (
    input.layerSelection &&
    (input.layerSelection !== before.layerSelection || input.project.layers !== before.project.layers)
  ) {
    store.setState({ mode: 'layers', ...closed });
    const ids = new Set(input.project.layers.map(({ id }) => id));
    const left = input.layerSelection.filter((id) => ids.has(id));
    if (left.length < input.layerSelection.length) input.onLayerSelection?.(left);
  }
  if (!layer && store.getState().mode !== 'layers') {
    store.setState({ mode: 'layers', ...closed });
    if (key) input.onSelectKeys([]);
  }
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

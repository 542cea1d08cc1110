import { useEffect, useState } from 'react';
import { type AnimationProject, type Layer, trimLayerStartAt, withMovedEnd } from '#animation/document';
import { clamp, sameJson } from '#basics';
import { changeLayer } from '../document/Edit';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { whileShown } from '../layers/whileShown';
import { withNewStart } from '../layers/withNewStart';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/**
 * When the selected layer shows and how its source plays. Closes when the layer becomes another one, or can't be changed any more. What others in a shared
 * project change of it meanwhile stays.
 */
export function LayerTimingSheet() {
  const { document, playback, screen, store } = useEditor();
  const [{ project, compositionId, view, time }] = useState(store.getState);
  const [target] = useState(() => selectedLayerOf(store.getState()));
  const [shown] = useState(() => target && whileShown(target, view));
  const isUsable = useEditor((state) => {
    const layer = selectedLayerOf(state);
    const isSame = state.shared ? layer?.id === target?.id : layer === target;
    return isSame && !layer?.locked && !state.isReadOnly;
  });
  const formats = useScreens('formats');
  useEffect(() => {
    if (!target || !isUsable) screen.closeSheet();
  }, [target, isUsable, screen]);
  if (!formats || !target || !shown || !isUsable) return null;

  const apply = (changed: Layer) => {
    screen.closeSheet();
    const layer = withSameChange(target, shown, changed, view);
    const change = changeLayer(layer.id, () => layer);
    const madeOf = { project, compositionId, view };
    // Where the layer was cut one goes on, though it no longer shows there.
    const near = clamp(time, layer.inPoint, layer.outPoint);
    if (document.edit({ label: 'Время слоя', change, madeOf }) && near !== time) playback.seekTime(near);
  };
  return <formats.ClipControls layer={shown} project={view} time={time} onApply={apply} onClose={screen.closeSheet} />;
}

/** The layer with the change that was made of it as it `shown`. What is only trimmed keeps its other end, and what was pushed beyond the end of the film. */
function withSameChange(layer: Layer, shown: Layer, changed: Layer, view: AnimationProject): Layer {
  const { inPoint, outPoint } = changed;
  const [before, after] = [shown, changed].map((each) => trimLayerStartAt(each, inPoint, view).sourceTime);
  if (!sameJson(before, after)) return changed;
  const started = inPoint === shown.inPoint ? layer : withNewStart(layer, inPoint, view);
  return outPoint === shown.outPoint ? started : withMovedEnd(started, outPoint, view);
}

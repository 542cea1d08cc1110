/*
 * Chooses what to show from two sources: the owner says which layer is selected and what may be
 * edited, the timeline's store says which mode and editors are open. Without a selected layer
 * nothing shows.
 */
import { LayerDock } from '../dock/LayerDock';
import { EffectsWorkspace } from '../effects/workspace/EffectsWorkspace';
import { KeyEditor } from '../properties/KeyEditor';
import { PropertyGraph } from '../properties/PropertyGraph';
import { PropertyWorkspace } from '../properties/PropertyWorkspace';
import { isOverviewMode } from './createModes';
import { useOwner, useTimeline } from './useTimeline';

/** What stands under the tracks: the dock of the selected layer, or the editors of one of its properties. */
export function Workspace() {
  const hasLayer = useOwner((_, core) => core.layer() !== undefined);
  const isOverview = useTimeline((state) => isOverviewMode(state.mode));
  if (!hasLayer) return null;
  return isOverview ? <LayerDock /> : <PropertyEditors />;
}

function PropertyEditors() {
  const mode = useTimeline((state) => state.mode);
  const isCurveOpen = useTimeline((state) => state.isCurveOpen);
  const isKeyEditorOpen = useTimeline((state) => state.isKeyEditorOpen);
  const layer = useOwner((_, core) => core.layer());
  const readOnly = useOwner((input) => input.readOnly);
  const canEditCurve = useOwner(({ onGraphTrackChange }) => !!onGraphTrackChange);
  const canEditEffects = useOwner(({ onUpdateEffects }) => !!onUpdateEffects);
  const property = useTimeline((state) => state.activeProperties[layer?.id ?? ''] ?? 'x');
  // Stands after all the hooks, since React needs them to run in the same order on each render.
  if (!layer) return null;
  if (mode === 'effects') return canEditEffects ? <EffectsWorkspace layer={layer} /> : null;
  const edited = { layer, property, isLocked: layer.locked || readOnly };
  // The key mounts a new graph for another layer or property, so no local state carries over.
  // Where curves cannot be edited, an open curve falls through to the key editor if that is open,
  // else to nothing.
  if (isCurveOpen && canEditCurve) return <PropertyGraph key={`${layer.id} ${property}`} {...edited} />;
  if (isKeyEditorOpen) return <KeyEditor {...edited} />;
  return isCurveOpen ? null : <PropertyWorkspace {...edited} />;
}

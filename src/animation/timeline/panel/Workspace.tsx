import { LayerDock } from '../dock/LayerDock';
import { EffectsWorkspace } from '../effects/workspace/EffectsWorkspace';
import { KeyEditor } from '../properties/KeyEditor';
import { PropertyGraph } from '../properties/PropertyGraph';
import { PropertyWorkspace } from '../properties/PropertyWorkspace';
import { isOverviewMode } from './createModes';
import { useOwner, useTimeline } from './useTimeline';

/** What stands under the tracks: the dock of the selected layer, or the editors of one of its properties. */
export function Workspace() {
  const { core } = useTimeline();
  const mode = useTimeline((state) => state.mode);
  const isCurveOpen = useTimeline((state) => state.isCurveOpen);
  const isKeyEditorOpen = useTimeline((state) => state.isKeyEditorOpen);
  const { selected, readOnly, onUpdateEffects, onGraphTrackChange } = useOwner();
  const property = useTimeline((state) => state.activeProperties[selected ?? ''] ?? 'x');
  const layer = core.layer();
  if (!layer) return null;
  const isLocked = layer.locked || readOnly;
  const edited = { layer, property, isLocked };
  if (isOverviewMode(mode)) return <LayerDock layer={layer} isLocked={isLocked} />;
  if (mode === 'effects') return onUpdateEffects ? <EffectsWorkspace layer={layer} /> : null;
  if (isCurveOpen && onGraphTrackChange) return <PropertyGraph key={`${layer.id} ${property}`} {...edited} />;
  if (isKeyEditorOpen) return <KeyEditor {...edited} />;
  return isCurveOpen ? null : <PropertyWorkspace {...edited} />;
}

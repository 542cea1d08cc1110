import type { Layer } from '#animation/document';
import { useCurrentTime } from '../panel/useCurrentTime';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { KeyframeDock } from './KeyframeDock';

interface LayerDockProps {
  layer: Layer;
  isLocked: boolean;
}

/** The key dock, where people work with that. */
export function LayerDock(props: LayerDockProps) {
  const { keyframeMode, layerSelection } = useOwner();
  return keyframeMode === 'alight' && !layerSelection ? <Dock {...props} /> : null;
}

function Dock({ layer, isLocked }: LayerDockProps) {
  const { modes, store } = useTimeline();
  const group = useTimeline((state) => state.dockGroup);
  const { project, autoKey, ...owner } = useOwner();
  return (
    <KeyframeDock
      layer={layer}
      fps={project.fps}
      time={useCurrentTime()}
      group={group}
      disabled={isLocked}
      autoKey={autoKey}
      onGroup={(dockGroup) => store.setState({ dockGroup })}
      onToggleKeys={(toggled) => owner.onTogglePairedKey?.(layer.id, toggled)}
      onEase={(keys, { easing, bezier }) => owner.onEaseKeys?.(keys, easing, bezier)}
      onOpenGraph={(property) => modes.openProperty(layer.id, property, true)}
      onJump={(direction, properties) => owner.onJumpKey?.(direction, properties)}
    />
  );
}

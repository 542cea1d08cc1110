/*
 * Decides whether the dock is shown, then connects it to the timeline. The chosen group lives in
 * the timeline's store, while the project, its time and the edits belong to the owner behind
 * `core`.
 */
import type { Layer } from '#animation/document';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { KeyframeDock } from './KeyframeDock';

/** The key dock, where people work with that. */
export function LayerDock() {
  const isShown = useOwner(({ keyframeMode, layerSelection }) => keyframeMode === 'alight' && !layerSelection);
  // Without a layer this is undefined, and nothing is drawn.
  const layer = useOwner((_, core) => (isShown ? core.layer() : undefined));
  return layer && <Dock layer={layer} />;
}

/**
 * Apart from `LayerDock`, so its hooks run only while there is a layer to show.
 */
function Dock({ layer }: { layer: Layer }) {
  const { core, modes, store } = useTimeline();
  const group = useTimeline((state) => state.dockGroup);
  const { fps, autoKey, readOnly } = useOwner(({ project, autoKey, readOnly }) => ({
    fps: project.fps,
    autoKey,
    readOnly,
  }));
  return (
    <KeyframeDock
      layer={layer}
      fps={fps}
      time={core.owner.time}
      group={group}
      disabled={layer.locked || readOnly}
      autoKey={autoKey}
      onGroup={(dockGroup) => store.setState({ dockGroup })}
      onToggleKeys={(toggled) => core.input.onTogglePairedKey?.(layer.id, toggled)}
      onEase={(keys, { easing, bezier }) => core.input.onEaseKeys?.(keys, easing, bezier)}
      onOpenGraph={(property) => modes.openProperty(layer.id, property, true)}
      onJump={(direction, properties) => core.input.onJumpKey?.(direction, properties)}
    />
  );
}

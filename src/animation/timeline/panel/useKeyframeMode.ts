import type { KeyframeMode } from '#animation/document';
import { useTimeline } from './useTimeline';

/** How keys are worked on, as the owner says or else as the timeline remembers. */
export function useKeyframeMode(): [KeyframeMode, (mode: KeyframeMode) => void] {
  const { core, store } = useTimeline();
  const own = useTimeline((state) => state.keyframeMode);
  const { keyframeMode = own, onKeyframeMode } = core.input;
  return [keyframeMode, onKeyframeMode ?? ((mode) => store.setState({ keyframeMode: mode }))];
}

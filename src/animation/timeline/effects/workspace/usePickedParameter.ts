import { useOwner, useTimeline } from '../../panel/useTimeline';
import type { PickedParameter } from './createEffectKeys';

/** The parameter that is edited, as the owner has it now. */
export function usePickedParameter(): PickedParameter | undefined {
  const { effectKeys } = useTimeline();
  useTimeline((state) => state.effect);
  return useOwner(effectKeys.picked);
}

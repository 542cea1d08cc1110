import type { DesignNode } from '../nodes/DesignNode';

/** Width over height when the node keeps its proportions. A text that follows its letters can't. */
export function getLockedAspectRatio({
  type,
  textAutoResize,
  targetAspectRatio,
}: Pick<DesignNode, 'type' | 'textAutoResize' | 'targetAspectRatio'>): number | null {
  if (!targetAspectRatio || !(targetAspectRatio.x > 0 && targetAspectRatio.y > 0)) return null;
  if (type === 'TEXT' && textAutoResize !== 'NONE') return null;
  return targetAspectRatio.x / targetAspectRatio.y;
}

/** Locks a node that keeps its proportions to those of its new size. */
export function aspectRatioChange(
  { targetAspectRatio }: Pick<DesignNode, 'targetAspectRatio'>,
  width: number,
  height: number,
): Partial<Pick<DesignNode, 'targetAspectRatio'>> {
  if (!targetAspectRatio || (targetAspectRatio.x === width && targetAspectRatio.y === height)) return {};
  return { targetAspectRatio: { x: width, y: height } };
}

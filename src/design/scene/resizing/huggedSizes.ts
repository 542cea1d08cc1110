import type { Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';

/** How large each frame last was around its children. Its other children have followed it to this size. */
const huggedSizes = new WeakMap<DesignNode, Size>();

export function getHuggedSize(frame: DesignNode): Size | undefined {
  return huggedSizes.get(frame);
}

export function rememberHuggedSize(frame: DesignNode): void {
  huggedSizes.set(frame, { width: frame.width, height: frame.height });
}

export function forgetHuggedSize(frame: DesignNode): void {
  huggedSizes.delete(frame);
}

/** What comes back with its old size has its children in their old places, too. */
export function forgetRestoredSize(frame: DesignNode, restored: object): void {
  if ('width' in restored || 'height' in restored) huggedSizes.delete(frame);
}

/*
 * Finds what a point touches in the one selected horizontal or vertical auto layout. The point is
 * mapped into the frame's own space and tried against gaps, paddings and layers, in that order.
 * The first match wins, and the frame itself is what remains.
 */
import type { Editor } from '#design/editor';
import type { AutoLayoutHover } from '#design/render';
import {
  type DesignNode,
  getNodeSpace,
  PADDING_HIT_DEPTH,
  type Point,
  SPACING_HIT_MARGIN,
  VALUE_HIT_TOLERANCE,
} from '#design/scene';
import { isInFlow } from '../drags/layoutSlots';

/** What of the one selected auto layout lies under the point: a gap, a padding, a layer in it, or the rest. */
export function autoLayoutHitAt({ graph, state }: Editor, point: Point): AutoLayoutHover | null {
  const [frame, ...others] = graph.getNodes(state.selectedIds);
  if (!frame || others.length || (frame.layoutMode !== 'HORIZONTAL' && frame.layoutMode !== 'VERTICAL')) return null;
  const own = getNodeSpace(graph).toLocal(frame, point);
  if (!own || own.x < 0 || own.y < 0 || own.x > frame.width || own.y > frame.height) return null;
  // Layers outside the flow are left out, so an index in a hit counts along this list, not along
  // all children of the frame.
  const children = graph.getChildren(frame.id).filter(isInFlow);
  const hit = gapAt(frame, children, own) ?? paddingAt(frame, own) ?? childAt(children, own) ?? { kind: 'frame' };
  return { nodeId: frame.id, ...hit };
}

type Hit = Omit<AutoLayoutHover, 'nodeId'>;

function gapAt(frame: DesignNode, children: readonly DesignNode[], { x, y }: Point): Hit | null {
  if (!(frame.itemSpacing > 0)) return null;
  const isRow = frame.layoutMode === 'HORIZONTAL';
  const [along, across] = isRow ? [x, y] : [y, x];
  const [top, bottom] = isRow
    ? [frame.paddingTop, frame.height - frame.paddingBottom]
    : [frame.paddingLeft, frame.width - frame.paddingRight];
  // Beside the content, in the padding across the flow, no gap is hit, which leaves the point to
  // paddingAt.
  if (across < top || across > bottom) return null;
  for (const [index, child] of children.slice(0, -1).entries()) {
    const next = children[index + 1];
    const [start, end] = isRow ? [child.x + child.width, next.x] : [child.y + child.height, next.y];
    // The next layer may begin before this one ends, as when they overlap; such a pair has no gap.
    if (end < start) continue;
    // The number comes before its area, which would otherwise cover it. Between a layer ending at
    // 50 and one starting at 70 it is sought around 60.
    if (isNear(along, (start + end) / 2) && isNear(across, (top + bottom) / 2)) return { kind: 'spacing-value', index };
    if (along >= start - SPACING_HIT_MARGIN && along <= end + SPACING_HIT_MARGIN) return { kind: 'spacing', index };
  }
  return null;
}

function paddingAt(frame: DesignNode, { x, y }: Point): Hit | null {
  const { width, height, paddingTop, paddingRight, paddingBottom, paddingLeft } = frame;
  const sides = [
    { side: 'top', padding: paddingTop, depth: y, offset: x - width / 2 },
    { side: 'bottom', padding: paddingBottom, depth: height - y, offset: x - width / 2 },
    { side: 'left', padding: paddingLeft, depth: x, offset: y - height / 2 },
    { side: 'right', padding: paddingRight, depth: width - x, offset: y - height / 2 },
  ] as const;
  // The order settles the corners: where the areas of top and left meet, top is found.
  for (const { side, padding, depth, offset } of sides) {
    if (!(padding > 0)) continue;
    if (isNear(offset, 0) && isNear(depth, padding / 2)) return { kind: 'padding-value', side };
    // A deep padding counts only near the frame's edge, but its number, halfway in, can still be
    // hit further inside.
    if (depth <= Math.min(padding, PADDING_HIT_DEPTH)) return { kind: 'padding', side };
  }
  return null;
}

function isNear(value: number, middle: number): boolean {
  return Math.abs(value - middle) <= VALUE_HIT_TOLERANCE;
}

function childAt(children: readonly DesignNode[], { x, y }: Point): Hit | null {
  // Where layers overlap, the earlier one in the list is found.
  const index = children.findIndex(
    (child) => x >= child.x && x <= child.x + child.width && y >= child.y && y <= child.y + child.height,
  );
  return index < 0 ? null : { kind: 'children', index };
}

import type { SceneGraph, Size } from '#design/scene';
import type { LayoutBox } from '../engine/LayoutBox';
import { distrustDerivedLayout, isInFile, trustsDerivedLayout } from '../imported/trustsDerivedLayout';

/** Frames in a box that get another size by it: their file gives no places for that. Answers whether it was taken at its word for one of them. */
export function distrustResized(graph: SceneGraph, { node: frame, children }: LayoutBox): boolean {
  if (graph.isApplyingDerivedLayout) return false;
  const keepsSizes = trustsDerivedLayout(graph, frame) && isInFile(graph, frame);
  let wasTrusted = false;
  for (const box of children) {
    const { node, result } = box;
    if (node.layoutMode === 'NONE') continue;
    const isOther = result && [node, node.derivedLayout ?? node].some((size) => isOtherSize(size, result));
    if (isOther && !keepsSizes && trustsDerivedLayout(graph, node)) {
      distrustDerivedLayout(graph, node.id);
      wasTrusted ||= isInFile(graph, node);
    }
    if (distrustResized(graph, box)) wasTrusted = true;
  }
  return wasTrusted;
}

function isOtherSize(a: Size, b: Size): boolean {
  return Math.abs(a.width - b.width) > noticeable || Math.abs(a.height - b.height) > noticeable;
}

/** Less is due to rounding. */
const noticeable = 0.5;

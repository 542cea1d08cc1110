import type { DesignNode, SceneGraph } from '#design/scene';
import { gapsBetween, mainSide, paddingsAlong } from '../boxes/sides';
import { sizeTolerance } from './sizeTolerance';
import { isFree, trustsDerivedLayout } from './trustsDerivedLayout';

/** Sizes along a frame's direction that its design file gives and that still fit together. */
export interface ImportedSizes {
  ofFrame(child: DesignNode): number | undefined;
  /** Only of a text that grows. */
  ofText(child: DesignNode): number | undefined;
}

export function readImportedSizes(
  graph: SceneGraph,
  frame: DesignNode,
  children: readonly DesignNode[],
): ImportedSizes {
  if (isFree(graph, frame) || !children.some(({ derivedLayout }) => derivedLayout)) return noSizes;
  const side = mainSide(frame);
  const derivedSize = ({ derivedLayout }: DesignNode) => derivedLayout?.[side];
  const isTrusted = trustsDerivedLayout(graph, frame);
  const areFramesTrusted = isTrusted && fillFrame(frame, children.map(derivedSize));
  // On opening, their sizes fit together also where something else is otherwise than in the file.
  const areTextsTrusted =
    (isTrusted || graph.isApplyingDerivedLayout) &&
    fillFrame(
      frame,
      children.map((child) => (child.layoutGrow > 0 ? derivedSize(child) : child[side])),
    );
  return {
    ofFrame: (child) => (areFramesTrusted ? derivedSize(child) : undefined),
    ofText: (child) =>
      areTextsTrusted && child.type === 'TEXT' && child.layoutGrow > 0 ? derivedSize(child) : undefined,
  };
}

const noSizes: ImportedSizes = { ofFrame: () => undefined, ofText: () => undefined };

function fillFrame(frame: DesignNode, sizes: readonly (number | undefined)[]): boolean {
  const side = mainSide(frame);
  let filled = paddingsAlong(frame, side) + gapsBetween(frame, sizes.length);
  for (const size of sizes) {
    if (size === undefined) return false;
    filled += size;
  }
  return Math.abs(filled - frame[side]) < sizeTolerance;
}

import {
  type DesignNode,
  isOverridden,
  isPlacedByLayout,
  isRowOrColumn,
  placeAtTextSize,
  type SceneGraph,
  type Size,
  sizingModeWithParent,
} from '#design/scene';
import { missingFonts } from '../../prepared/missingFonts';
import { visibleFlowChildren } from '../boxes/flowChildren';
import { gapsBetween, isStretched, mainSide, ownSizing, paddingsAlong } from '../boxes/sides';
import type { Side } from '../engine/LayoutBox';
import { componentChain } from '../imported/componentChain';
import { sizeTolerance } from '../imported/sizeTolerance';
import { getTextMeasurer } from '../measuring/textMeasurer';

/**
 * Texts in instances come with their component's width, also where they say less. Makes them as wide as they are, and the frames that hug
 * them; answers whether there were any. `nodes` has children before their parents.
 */
export function correctTextWidths(graph: SceneGraph, nodes: readonly DesignNode[]): boolean {
  const measure = getTextMeasurer();
  if (!measure) return false;
  const startSizes: Sizes = new Map(nodes.map((node) => [node.id, { width: node.width, height: node.height }]));
  const sizes: Sizes = new Map(startSizes);
  const changed = new Set<string>();
  const resize = (node: DesignNode, size: Partial<Size>) => {
    const derivedLayout = node.derivedLayout && { ...node.derivedLayout, ...size };
    graph.updateNode(node.id, { ...size, derivedLayout });
    sizes.set(node.id, { width: node.width, height: node.height });
    changed.add(node.id);
  };

  for (const text of nodes) {
    if (!hasComponentWidth(graph, text)) continue;
    const letters = measure(text)?.width ?? 0;
    const width = letters > 0 ? Math.max(letters, smallestWidth(graph, text)) : 0;
    const excess = text.width - width;
    if (!(width > 0) || excess < smallestExcess) continue;
    if (text.textAutoResize === 'HEIGHT' && excess > largestExcess) continue;
    // Another font's widths say nothing of the letters that came with the file.
    if (missingFonts(text).length) continue;
    if (!isPlacedByLayout(graph, text)) graph.updateNode(text.id, placeAtTextSize(text, { width }));
    resize(text, { width });
  }
  if (!changed.size) return false;

  for (const frame of nodes) {
    if (frame.type === 'TEXT' || !frame.childIds.some((id) => changed.has(id))) continue;
    const before = contentSize(graph, frame, startSizes);
    const after = contentSize(graph, frame, sizes, changed);
    const start = startSizes.get(frame.id);
    if (!before || !after || !start) continue;
    const fitted = (['width', 'height'] as const).filter(
      (side) =>
        followsContent(frame, side) &&
        Math.abs(start[side] - before[side]) < sizeTolerance &&
        after[side] !== frame[side],
    );
    if (!fitted.length) continue;
    if (fitted.includes('width')) {
      const paddings = paddingsAlong(frame, 'width');
      for (const child of visibleFlowChildren(graph, frame)) {
        const fills = Math.abs(child.width - (before.width - paddings)) < sizeTolerance;
        if (isStretched(frame, child) && fills) resize(child, { width: after.width - paddings });
      }
    }
    resize(frame, Object.fromEntries(fitted.map((side) => [side, after[side]])));
  }
  return true;
}

type Sizes = Map<string, Size>;

const smallestExcess = 1.5;
const largestExcess = 8;

function hasComponentWidth(graph: SceneGraph, text: DesignNode): boolean {
  const { type, source, componentId, derivedLayout, derivedTextGlyphs, textAutoResize, width, height } = text;
  if (type !== 'TEXT' || source.format === 'fig' || !componentId || hasGivenWidth(graph, text)) return false;
  // Where a file brings the letters themselves, it also knows how wide they are.
  if (derivedTextGlyphs?.length) return false;
  if (derivedLayout?.width !== width || derivedLayout.height !== height) return false;
  const chain = componentChain(graph, text);
  const origin = chain.at(-1);
  if (origin?.type !== 'TEXT' || origin.source.format !== 'fig') return false;
  if (textAutoResize === 'WIDTH_AND_HEIGHT') {
    return !chain.some((node) => node.type === 'TEXT' && node.textAutoResize === 'HEIGHT');
  }
  if (textAutoResize !== 'HEIGHT' || text.layoutAlignSelf !== 'STRETCH') return false;
  const parent = graph.parentOf(text);
  return parent !== undefined && ownSizing(parent, 'width') === 'HUG' && origin.text === text.text;
}

/** Whether a variable or an instance says how wide the text is, or the room that it fills. */
function hasGivenWidth(graph: SceneGraph, text: DesignNode): boolean {
  if (text.boundVariables.width || isOverridden(graph, text.id, 'width')) return true;
  const parent = graph.parentOf(text);
  const isFilling = sizingModeWithParent(parent, text, 'HORIZONTAL') === 'FILL';
  return isFilling && parent !== undefined && ownSizing(parent, 'width') !== 'HUG';
}

/** What an auto layout makes of the text at least, whatever it says. */
function smallestWidth(graph: SceneGraph, text: DesignNode): number {
  return (isPlacedByLayout(graph, text) && text.minWidth) || 0;
}

function followsContent(frame: DesignNode, side: Side): boolean {
  return (
    ownSizing(frame, side) === 'HUG' || (frame.source.format === 'fig' && frame.derivedLayout?.[side] === undefined)
  );
}

/** How large the children with these sizes make a row or column. Those that only fill a column say nothing about its width. */
function contentSize(
  graph: SceneGraph,
  frame: DesignNode,
  sizes: Sizes,
  changed?: ReadonlySet<string>,
): Size | undefined {
  const children = visibleFlowChildren(graph, frame);
  if (!isRowOrColumn(frame) || !children.length) return undefined;
  const size = { width: 0, height: 0 };
  for (const side of ['width', 'height'] as const) {
    const paddings = paddingsAlong(frame, side);
    const lengths = (list: readonly DesignNode[]) => list.map((child) => (sizes.get(child.id) ?? child)[side]);
    if (side === mainSide(frame)) {
      size[side] = lengths(children).reduce(
        (sum, length) => sum + length,
        paddings + gapsBetween(frame, children.length),
      );
      continue;
    }
    const hugsWidth = changed && side === 'width' && ownSizing(frame, side) === 'HUG';
    const deciding = hugsWidth ? children.filter((child) => changed.has(child.id) || !isStretched(frame, child)) : [];
    size[side] = paddings + Math.max(...lengths(deciding.length ? deciding : children));
  }
  return size;
}

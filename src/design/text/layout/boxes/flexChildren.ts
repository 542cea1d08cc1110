/*
 * Turns the visible children of a row or column into boxes for the layout engine. Each child is
 * first adapted to its parent, then styled by its kind: nested rows and columns come back here for
 * their own children, grids hand over to the grid builder, and texts and other layers become
 * leaves. Sizes read from the file go before those worked out here. Sharing out equal parts comes
 * last, as it corrects styles that must already be there.
 */
import type { StylePropertyValues } from 'taffy-layout/wasm';
import {
  type DesignNode,
  getLockedAspectRatio,
  isRowOrColumn,
  type SceneGraph,
  sizingModeWithParent,
} from '#design/scene';
import type { LayoutBox } from '../engine/LayoutBox';
import { componentChain } from '../imported/componentChain';
import { hasImportedHug } from '../imported/hasImportedHug';
import { type ImportedSizes, readImportedSizes } from '../imported/importedSizes';
import { isFree, trustsDerivedLayout } from '../imported/trustsDerivedLayout';
import { firstBaseline } from '../measuring/firstBaseline';
import { gridChildren, gridStyle } from './buildGridLayoutNode';
import { filling, flexStyle, selfAlignment, sizeLimits } from './flexStyle';
import { visibleFlowChildren } from './flowChildren';
import { hugsMainSide, isAsLargeAsContent, keepsHuggedSide } from './hugging';
import { ownDirection, type WritingDirection } from './resolveLayoutDirection';
import { axisOf, crossSide, isLaidOutSideways, isStretched, mainSide, ownSizing, paddingsAlong } from './sides';
import { textItem } from './textItem';

/** The boxes of what stands in a row or column. */
export function flexChildren(graph: SceneGraph, frame: DesignNode, direction: WritingDirection): LayoutBox[] {
  const children = visibleFlowChildren(graph, frame);
  const sizes = readImportedSizes(graph, frame, children);
  const isHugged = hugsMainSide(graph, frame);
  const boxes = children.map((node) => {
    // Styles may come from an adapted copy, but `node` is written last, so the box points to the
    // layer of the scene itself. A baseline is offered only where no child boxes are given; an
    // empty list from a grid counts as given.
    const parts = itemParts(graph, frame, adaptChild(frame, node, isHugged), sizes, direction);
    const baseline = () => firstBaseline(graph, node);
    return { children: [], ...(!parts.children && { baseline }), ...parts, node };
  });
  if (frame.layoutWrap !== 'WRAP') shareAlike(frame, boxes);
  return boxes;
}

/**
 * Children that fill a row or column get equal parts of it. The engine shares out only what is left beside their paddings, so all begin with the largest
 * of these.
 */
function shareAlike(frame: DesignNode, boxes: readonly LayoutBox[]): void {
  const side = mainSide(frame);
  // A child whose main side is already set, as by an imported size, takes no part in the sharing.
  const growing = boxes.filter(({ style }) => style.flexGrow && style[side] === undefined);
  const leastParts = growing.map(({ node, style }) =>
    node.layoutMode === 'NONE' ? 0 : paddingsAlong(node, side) / Number(style.flexGrow),
  );
  const least = Math.max(...leastParts);
  if (growing.length < 2 || !least) return;
  // Starting lengths follow the shares. In a row of 300 without gaps, shares 2 and 1 with paddings
  // 40 and 10 need 20 and 10 per share. The larger, 20, gives starts of 40 and 20; the other 240
  // split into 160 and 80, which makes 200 and 100.
  for (const { style } of growing) Object.assign(style, { flexBasis: least * Number(style.flexGrow), flexShrink: 1 });
}

type ItemParts = Omit<LayoutBox, 'node' | 'children'> & Partial<Pick<LayoutBox, 'children'>>;

function itemParts(
  graph: SceneGraph,
  parent: DesignNode,
  child: DesignNode,
  sizes: ImportedSizes,
  direction: WritingDirection,
): ItemParts {
  const isText =
    child.type === 'TEXT' && (child.textAutoResize === 'WIDTH_AND_HEIGHT' || child.textAutoResize === 'HEIGHT');
  // Rows and columns leave here, because flexItem sets their alignment, limits and proportions
  // itself. A text that keeps a fixed box is no `isText` and is styled as a leaf.
  if (isRowOrColumn(child)) return flexItem(graph, parent, child, sizes, direction);
  const item: ItemParts = isText
    ? textItem(parent, child, sizes.ofText(child), isFree(graph, parent))
    : {
        style:
          child.layoutMode === 'GRID' ? gridItem(parent, child) : leafItem(graph, parent, child, sizes.ofText(child)),
      };
  Object.assign(item.style, selfAlignment(child), sizeLimits(child));
  // Must follow the sizes set above, because it replaces one of them with 'auto'.
  const ratio = applyAspectRatio(parent, child, item.style);
  if (child.layoutMode !== 'GRID') return { ...item, ...ratio };
  const style = { ...item.style, ...gridStyle(child, ownDirection(child, direction)) };
  return { ...ratio, style, children: gridChildren(graph, child) };
}

/** Nothing fills a frame that hugs its children, and a line never gets thicker, also when it lies on its side. */
function adaptChild(parent: DesignNode, node: DesignNode, isHugged: boolean): DesignNode {
  const isSideways = isLaidOutSideways(node);
  // The sides are swapped on a copy, so the scene stays as it is: a layer of 100 by 20 on its side
  // takes 20 by 100.
  const child = isSideways ? Object.assign({ ...node }, { width: node.height, height: node.width }) : node;
  const isLine = (child.type === 'LINE' || child.type === 'VECTOR') && (child.rotation % 180 === 0 || isSideways);
  // Without its growth the child gets its own length instead of a share of free space that a
  // hugging parent doesn't have.
  const growsNot = child.layoutGrow > 0 && (isHugged || (isLine && child[mainSide(parent)] === 0));
  const stretchesNot = isLine && child[crossSide(parent)] === 0;
  if (!growsNot && !stretchesNot) return child;
  // The child can't simply fall back to a parent that stretches, as that would thicken the line
  // again, so it stands at the start there.
  const alignment = parent.counterAxisAlign === 'STRETCH' ? 'MIN' : parent.counterAxisAlign;
  return { ...child, ...(growsNot && { layoutGrow: 0 }), ...(stretchesNot && { layoutAlignSelf: alignment }) };
}

function flexItem(
  graph: SceneGraph,
  parent: DesignNode,
  child: DesignNode,
  sizes: ImportedSizes,
  inherited: WritingDirection,
): ItemParts {
  const [main, cross] = [mainSide(parent), crossSide(parent)];
  const style: StylePropertyValues = selfAlignment(child);
  const mainMode = sizingModeWithParent(parent, child, axisOf(main));
  const crossMode = sizingModeWithParent(parent, child, axisOf(cross));
  const importedSize = sizes.ofFrame(child);
  // A side that hugs gets no size here, so that the engine finds it from the children.
  if (importedSize !== undefined) style[main] = importedSize;
  else if (mainMode === 'FILL') Object.assign(style, filling(child));
  else if (mainMode === 'FIXED') style[main] = child[main];
  if (crossMode === 'FIXED') style[cross] = child[cross];
  const holdsOpen = holdsParentOpen(graph, child, cross) || isSharedWithText(graph, child, cross);
  if (crossMode === 'FILL' && isAsLargeAsContent(graph, parent, cross) && holdsOpen) {
    // A stretched child has no cross size of its own in the style, so a parent that hugs would
    // shrink to the content. The minimum keeps it open. A minimum that the child itself sets
    // replaces this one, since the size limits are spread later.
    Object.assign(style, { [minimumOf[cross]]: child[cross] });
  }
  const ratio = applyAspectRatio(parent, child, style);
  // In a parent that has changed, there can be more or less room for it.
  if (trustsDerivedLayout(graph, parent) && hasImportedHug(graph, child)) {
    // Both sides are set and no children are handed over, so the box keeps the size from the file
    // instead of being worked out from its content.
    const { width, height } = child.derivedLayout ?? child;
    return { ...ratio, style: { ...style, width, height, ...sizeLimits(child) }, isImported: true };
  }
  const direction = ownDirection(child, inherited);
  for (const side of ['width', 'height'] as const) {
    if (sizingModeWithParent(parent, child, axisOf(side)) !== 'HUG') continue;
    // With nothing to hug, the side would shrink to its paddings.
    if (keepsHuggedSide(graph, child, side)) style[side] = child[side];
  }
  return {
    ...ratio,
    style: { ...style, ...flexStyle(graph, child, direction) },
    children: flexChildren(graph, child, direction),
  };
}

/** A stretched frame out of a file that was never told to hug gives the frame around it its size, and so does what an instance shows of it. */
function holdsParentOpen(graph: SceneGraph, child: DesignNode, side: 'width' | 'height'): boolean {
  if (ownSizing(child, side) !== 'FIXED') return false;
  // The child comes first, then its chain. Every layer up to and including the first one from a
  // file must be free of sizing changes: if that is the second, both are checked. If none is from
  // a file, the answer is no.
  const layers = [child, ...componentChain(graph, child)];
  const inFile = layers.findIndex(({ source }) => source.format === 'fig');
  const isSizedHere = (layer: DesignNode) =>
    isFree(graph, layer) || layer.source.editedFields.some((field) => sizingFields.has(field));
  return inFile >= 0 && !layers.slice(0, inFile + 1).some(isSizedHere);
}

/**
 * Whether a text and other children share out the width of a row. Such a text asks for no more than its share, so that the row would become narrower
 * each time it is laid out.
 */
function isSharedWithText(graph: SceneGraph, row: DesignNode, side: 'width' | 'height'): boolean {
  if (side !== 'width' || mainSide(row) !== 'width') return false;
  // One growing text alone doesn't count; at least two children must grow, one of them a text.
  const growing = visibleFlowChildren(graph, row).filter(({ layoutGrow }) => layoutGrow > 0);
  return growing.length > 1 && growing.some(({ type }) => type === 'TEXT');
}

/**
 * A change to one of these fields means that the size is no longer the file's to decide. Changed
 * width or height alone doesn't count.
 */
const sizingFields: ReadonlySet<string> = new Set([
  'layoutGrow',
  'layoutAlignSelf',
  'primaryAxisSizing',
  'counterAxisSizing',
]);

const minimumOf = { width: 'minWidth', height: 'minHeight' } as const;

function gridItem(parent: DesignNode, child: DesignNode): StylePropertyValues {
  const [main, cross] = [mainSide(parent), crossSide(parent)];
  const style: StylePropertyValues = {};
  if (child.layoutGrow > 0) Object.assign(style, filling(child));
  else if (main === 'width' || child.gridTemplateRows.length) style[main] = child[main];
  if (!isStretched(parent, child)) style[cross] = child[cross];
  return style;
}

function leafItem(
  graph: SceneGraph,
  parent: DesignNode,
  child: DesignNode,
  importedSize: number | undefined,
): StylePropertyValues {
  const [main, cross] = [mainSide(parent), crossSide(parent)];
  const style: StylePropertyValues = {};
  if (importedSize !== undefined) style[main] = importedSize;
  else if (child.layoutGrow > 0) style.flexGrow = child.layoutGrow;
  else style[main] = child[main];
  if (!isStretched(parent, child)) style[cross] = child[cross];
  else if (child.type === 'TEXT' && isAsLargeAsContent(graph, parent, cross)) style[minimumOf[cross]] = child[cross];
  return style;
}

/** With locked proportions, the side that the parent doesn't fill follows the one that it fills. */
function applyAspectRatio(
  parent: DesignNode,
  child: DesignNode,
  style: StylePropertyValues,
): Pick<LayoutBox, 'follower'> {
  const ratio = getLockedAspectRatio(child);
  if (ratio === null) return {};
  const [main, cross] = [mainSide(parent), crossSide(parent)];
  const modeOf = (side: typeof main) => sizingModeWithParent(parent, child, axisOf(side));
  if (modeOf(main) === 'FILL') {
    // A cross side that hugs goes by its content, so the proportions give way.
    if (modeOf(cross) === 'HUG') return {};
    style[cross] = 'auto';
    // The length along the parent is known only after the free space is shared out, so the cross
    // side is handed on as a follower.
    return { follower: { side: cross, ratio } };
  }
  if (modeOf(cross) === 'FILL' && modeOf(main) !== 'HUG') {
    style[main] = 'auto';
    // Here the engine can derive the length itself: in a column, a width of 100 at a ratio of 2
    // gives a height of 50.
    style.aspectRatio = ratio;
  }
  return {};
}

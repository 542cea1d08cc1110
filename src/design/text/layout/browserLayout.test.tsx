/*
 * Builds random nested frames in a scene graph, lets both the browser and the layout engine lay
 * them out, and compares the results. For each seed a tree of nodes is made, turned into a
 * matching tree of `div`s with equivalent CSS, and only then laid out in the graph. The two trees
 * are walked in step by child index, so each node has an element, even when hidden. The first
 * mismatch in a frame is recorded as text, and the test passes while the mismatches stay within
 * fixed limits.
 */
import { expect, test } from 'vitest';
import { type DesignNode, type GridTrack, getSizingMode, isRowOrColumn, SceneGraph } from '#design/scene';
import { type Chance, createChance } from '#platform/testing';
import { loadLayoutEngine } from './engine/loadLayoutEngine';
import { computeAllLayouts } from './results/computeLayout';

// The engine loads asynchronously while the test body is synchronous, so it has to be ready before
// the test is registered.
await loadLayoutEngine();

/**
 * The engine shares out otherwise the size of a child that spans several rows or columns of a grid which are as large as their content. Paddings never make
 * a frame larger here that has no room for them, and what hugs a row that wraps is wide enough for it.
 */
const knownDifferences = { grids: 5, others: 14 };

test('random frames come out as the browser lays them out', () => {
  const different: string[] = [];
  // The order of steps matters. The elements are styled from the sizes that the nodes were given,
  // so they must be made before `computeAllLayouts` puts its results into those nodes. They also
  // have to be in the document before `overlapEvenly` and `firstDifference` can measure them.
  for (let seed = 1; seed <= 500; seed++) {
    const { graph, frame } = createRandomFrame(createChance(seed * 4_000_037));
    const element = document.body.appendChild(toElement(graph, frame));
    overlapEvenly(graph, frame, element);
    computeAllLayouts(graph, frame.id);
    const difference = firstDifference(graph, frame, element);
    if (difference) different.push(`${seed}: ${difference}`);
    element.remove();
  }
  // The text names the layout mode of the frame directly around the mismatched child. A nested
  // grid that has a wrong size itself within a row thus counts among the others.
  const inGrids = different.filter((difference) => difference.includes('GRID'));
  const others = different.filter((difference) => !difference.includes('GRID'));
  // These are upper bounds, so fewer mismatches pass as well. The joined texts show up as the
  // message when there are too many.
  expect(inGrids.length, inGrids.join('\n')).toBeLessThanOrEqual(knownDifferences.grids);
  expect(others.length, others.join('\n')).toBeLessThanOrEqual(knownDifferences.others);
});

function createRandomFrame(chance: Chance): { graph: SceneGraph; frame: DesignNode } {
  const graph = new SceneGraph();
  const frame = addFrame(graph, graph.getPages()[0], chance, 3);
  // A hidden root would have no boxes to measure, and limits of its own would be copied into its
  // style by `toElement`.
  graph.updateNode(frame.id, { visible: true, minWidth: null, maxHeight: null });
  return { graph, frame };
}

/**
 * `depth` is how many further levels of frames may lie below this one. At 0 it gets rectangles
 * only, which ends the recursion.
 */
function addFrame(graph: SceneGraph, parent: DesignNode, chance: Chance, depth: number): DesignNode {
  const padding = () => chance.whole(0, 20);
  const isGrid = chance.is(0.2);
  // The later fields override those of `itemFields`. Two paddings come to 40 at most, which fits
  // into the least width or height of 50.
  const frame = graph.createNode('FRAME', parent.id, {
    ...itemFields(parent, chance),
    // Paddings have room: browsers make a box larger that has none for them.
    width: chance.whole(50, 300),
    height: chance.whole(50, 300),
    layoutDirection: chance.pick(['AUTO', 'AUTO', 'LTR', 'RTL']),
    paddingTop: padding(),
    paddingRight: padding(),
    paddingBottom: padding(),
    paddingLeft: padding(),
    ...(isGrid ? gridFields(chance) : flexFields(chance)),
  });
  // Else its size would hold a frame open that hugs it.
  graph.updateNode(frame.id, { layoutGrow: frame.layoutGrow });
  for (let count = chance.whole(1, 4); count > 0; count--) {
    // Grids get rectangles only, while a grid itself may lie within a row or column.
    if (depth > 0 && !isGrid && chance.is(0.4)) addFrame(graph, frame, chance, depth - 1);
    else graph.createNode('RECTANGLE', frame.id, itemFields(frame, chance));
  }
  // A frame can't hug only what fills it.
  graph.createNode('RECTANGLE', frame.id, { width: 30, height: 20, layoutAlignSelf: 'MIN' });
  return frame;
}

function flexFields(chance: Chance): Partial<DesignNode> {
  const isRow = chance.is(0.5);
  // Only rows wrap or line up by baseline. A column draws `MIN` in place of `BASELINE`.
  return {
    layoutMode: isRow ? 'HORIZONTAL' : 'VERTICAL',
    layoutWrap: isRow && chance.is(0.3) ? 'WRAP' : 'NO_WRAP',
    primaryAxisAlign: chance.pick(['MIN', 'CENTER', 'MAX', 'SPACE_BETWEEN']),
    counterAxisAlign: chance.pick(['MIN', 'CENTER', 'MAX', 'STRETCH', isRow ? 'BASELINE' : 'MIN']),
    counterAxisAlignContent: chance.pick(['AUTO', 'SPACE_BETWEEN']),
    primaryAxisSizing: chance.pick(['FIXED', 'HUG']),
    counterAxisSizing: chance.pick(['FIXED', 'HUG']),
    itemSpacing: chance.whole(0, 20),
    counterAxisSpacing: chance.whole(0, 20),
  };
}

function gridFields(chance: Chance): Partial<DesignNode> {
  // The meaning of `value` depends on `sizing`: a share for `FR`, a length for `FIXED`, nothing
  // for `AUTO`. Fixed tracks are scaled below, so that a drawn 2 becomes 60 pixels.
  const track = (): GridTrack => ({ sizing: chance.pick(['FR', 'FIXED', 'AUTO']), value: chance.whole(1, 3) });
  const tracks = (count: number) =>
    Array.from({ length: count }, track).map((each) =>
      each.sizing === 'FIXED' ? { ...each, value: each.value * 30 } : each,
    );
  return {
    layoutMode: 'GRID',
    gridTemplateColumns: tracks(chance.whole(1, 4)),
    gridTemplateRows: tracks(chance.whole(0, 3)),
    gridColumnGap: chance.whole(0, 20),
    gridRowGap: chance.whole(0, 20),
  };
}

function itemFields(parent: DesignNode, chance: Chance): Partial<DesignNode> {
  // What hugs its children is filled by none.
  const canGrow = parent.layoutMode === 'GRID' || parent.primaryAxisSizing === 'FIXED';
  const isSpanned = parent.layoutMode === 'GRID' && chance.is(0.4);
  const layoutAlignSelf = chance.pick(['AUTO', 'AUTO', 'MIN', 'CENTER', 'MAX', 'STRETCH'] as const);
  // A child that is stretched gets neither a least width nor a greatest height.
  const isLimited = layoutAlignSelf !== 'STRETCH';
  return {
    width: chance.whole(10, 300),
    height: chance.whole(10, 300),
    visible: chance.is(0.9),
    layoutPositioning: chance.is(0.1) ? 'ABSOLUTE' : 'AUTO',
    layoutGrow: canGrow && chance.is(0.3) ? chance.whole(1, 2) : 0,
    layoutAlignSelf,
    minWidth: isLimited && chance.is(0.1) ? chance.whole(40, 200) : null,
    maxHeight: isLimited && chance.is(0.1) ? chance.whole(40, 200) : null,
    gridPosition: isSpanned
      ? {
          column: chance.whole(0, 3),
          row: chance.whole(0, 3),
          columnSpan: chance.whole(1, 2),
          rowSpan: chance.whole(1, 2),
        }
      : null,
  };
}

/** The same frame in the browser's own words. */
function toElement(graph: SceneGraph, node: DesignNode, parent?: DesignNode): HTMLElement {
  const element = document.createElement('div');
  const { style } = element;
  // With `border-box` a width includes the paddings, as that of a node does. The zeros and the
  // missing shrinking turn off what browsers do to flex items by default, and match the defaults
  // in `completeStyle`.
  Object.assign(style, {
    boxSizing: 'border-box',
    position: 'relative',
    minWidth: '0',
    minHeight: '0',
    flexShrink: '0',
  });
  if (node.minWidth !== null) style.minWidth = px(node.minWidth);
  if (node.maxHeight !== null) style.maxHeight = px(node.maxHeight);
  if (!node.visible) style.display = 'none';
  else if (node.layoutMode === 'GRID') Object.assign(style, gridStyle(node));
  else if (node.layoutMode !== 'NONE') Object.assign(style, flexStyle(graph, node));
  // This comes last because it has to win: it hides absolute children whatever `display` their own
  // layout has set, and lifts the limits of those in a grid.
  Object.assign(style, parent ? itemStyle(graph, node, parent) : rootStyle(graph, node));
  // Hidden children get elements, too. Otherwise the indexes of nodes and elements would drift
  // apart.
  for (const child of graph.getChildren(node.id)) element.append(toElement(graph, child, node));
  return element;
}

function rootStyle(graph: SceneGraph, node: DesignNode): Partial<CSSStyleDeclaration> {
  const size = (axis: 'HORIZONTAL' | 'VERTICAL', length: number) =>
    getSizingMode(graph, node, axis) === 'HUG' ? 'max-content' : px(length);
  // A grid at the root keeps its given size and isn't asked whether it hugs.
  if (node.layoutMode === 'GRID') return { position: 'absolute', width: px(node.width), height: px(node.height) };
  return { position: 'absolute', width: size('HORIZONTAL', node.width), height: size('VERTICAL', node.height) };
}

function itemStyle(graph: SceneGraph, node: DesignNode, parent: DesignNode): Partial<CSSStyleDeclaration> {
  const sizes = { width: px(node.width), height: px(node.height) };
  if (node.layoutPositioning === 'ABSOLUTE') return { ...sizes, position: 'absolute', display: 'none' };
  const modes = { width: getSizingMode(graph, node, 'HORIZONTAL'), height: getSizingMode(graph, node, 'VERTICAL') };
  if (parent.layoutMode === 'GRID') {
    // Column or row 0 stands for automatic placement: column 0 with a span of 2 becomes `auto /
    // span 2`, column 3 with a span of 1 becomes `3 / span 1`.
    const { column = 0, row = 0, columnSpan = 1, rowSpan = 1 } = node.gridPosition ?? {};
    // Stretching works only on a side without a size of its own, so a filled side gets no width or
    // height.
    return {
      minWidth: '0',
      maxHeight: 'none',
      ...(modes.width === 'FILL' ? { justifySelf: 'stretch' } : { justifySelf: 'start', width: sizes.width }),
      ...(modes.height === 'FILL' ? { alignSelf: 'stretch' } : { alignSelf: 'start', height: sizes.height }),
      gridColumn: `${column || 'auto'} / span ${columnSpan}`,
      gridRow: `${row || 'auto'} / span ${rowSpan}`,
    };
  }
  const isGrid = node.layoutMode === 'GRID';
  // A grid without row tracks in a column isn't held to its given height, but becomes as high as
  // its content.
  const hasOpenHeight = isGrid && parent.layoutMode === 'VERTICAL' && !node.gridTemplateRows.length;
  // The `flex` shorthand also sets shrinking back to 1, so children that grow can give way, unlike
  // the others.
  return {
    ...(modes.width === 'FIXED' && { width: sizes.width }),
    ...(modes.height === 'FIXED' && !hasOpenHeight && { height: sizes.height }),
    ...(node.layoutGrow > 0 && { flex: `${node.layoutGrow} 1 ${px(leastPart(graph, parent) * node.layoutGrow)}` }),
    ...(node.layoutAlignSelf !== 'AUTO' && { alignSelf: alignments[node.layoutAlignSelf] }),
  };
}

/** Browsers share out only what is left beside paddings. */
function leastPart(graph: SceneGraph, parent: DesignNode): number {
  if (parent.layoutWrap === 'WRAP') return 0;
  const isRow = parent.layoutMode === 'HORIZONTAL';
  // Rectangles have no layout mode and so no paddings to consider here.
  const growing = shown(graph, parent).filter(({ layoutGrow, layoutMode }) => layoutGrow > 0 && layoutMode !== 'NONE');
  // The largest padding per unit of growth sets the base for all. With paddings of 30 at growth 1
  // and 20 at growth 2 the parts are 30 and 10, so the bases become 30 and 60. Both cover their
  // paddings, and the lengths stay at 1 to 2 when the rest is shared out. The 0 covers a parent
  // where no such frame grows.
  return Math.max(
    0,
    ...growing.map(
      (node) => (isRow ? node.paddingLeft + node.paddingRight : node.paddingTop + node.paddingBottom) / node.layoutGrow,
    ),
  );
}

function shown(graph: SceneGraph, parent: DesignNode): DesignNode[] {
  return graph.getChildren(parent.id).filter((node) => node.visible && node.layoutPositioning !== 'ABSOLUTE');
}

function flexStyle(graph: SceneGraph, node: DesignNode): Partial<CSSStyleDeclaration> {
  const isRow = node.layoutMode === 'HORIZONTAL';
  // In CSS a gap would remain as a least distance between children that are spread out, so it is
  // dropped for them.
  const mainGap = px(node.primaryAxisAlign === 'SPACE_BETWEEN' ? 0 : node.itemSpacing);
  const crossGap = px(node.counterAxisSpacing);
  // CSS puts a single child that is spread out at the start; here it is expected in the centre.
  const isAlone = node.primaryAxisAlign === 'SPACE_BETWEEN' && shown(graph, node).length === 1;
  // Lines that wrap have no counterpart for `STRETCH` or `BASELINE` here and are packed at the
  // start.
  const lines = node.counterAxisAlign === 'CENTER' || node.counterAxisAlign === 'MAX' ? node.counterAxisAlign : 'MIN';
  return {
    ...containerStyle(node),
    display: 'flex',
    flexDirection: isRow ? 'row' : 'column',
    flexWrap: node.layoutWrap === 'WRAP' ? 'wrap' : 'nowrap',
    justifyContent: isAlone ? 'center' : alignments[node.primaryAxisAlign],
    alignItems: alignments[node.counterAxisAlign],
    alignContent:
      node.layoutWrap !== 'WRAP'
        ? 'flex-start'
        : node.counterAxisAlignContent === 'SPACE_BETWEEN'
          ? 'space-between'
          : alignments[lines],
    columnGap: isRow ? mainGap : crossGap,
    rowGap: isRow ? crossGap : mainGap,
  };
}

function gridStyle(node: DesignNode): Partial<CSSStyleDeclaration> {
  const track = ({ sizing, value }: GridTrack) =>
    sizing === 'FR' ? `${value}fr` : sizing === 'FIXED' ? px(value) : 'auto';
  return {
    ...containerStyle(node),
    display: 'grid',
    gridTemplateColumns: node.gridTemplateColumns.map(track).join(' '),
    gridTemplateRows: node.gridTemplateRows.map(track).join(' '),
    columnGap: px(node.gridColumnGap),
    rowGap: px(node.gridRowGap),
  };
}

function containerStyle(node: DesignNode): Partial<CSSStyleDeclaration> {
  const { layoutDirection, paddingTop, paddingRight, paddingBottom, paddingLeft } = node;
  // Without a direction of its own an element inherits that of the frame around it, which is why
  // `AUTO` sets nothing.
  return {
    ...(layoutDirection !== 'AUTO' && { direction: layoutDirection.toLowerCase() }),
    padding: [paddingTop, paddingRight, paddingBottom, paddingLeft].map(px).join(' '),
  };
}

/**
 * Shared by `justifyContent`, `alignItems`, `alignContent` and `alignSelf`. It may stand below the
 * test because it is read only when the test runs, after the whole module has been evaluated.
 */
const alignments = {
  MIN: 'flex-start',
  CENTER: 'center',
  MAX: 'flex-end',
  STRETCH: 'stretch',
  BASELINE: 'baseline',
  SPACE_BETWEEN: 'space-between',
};

function px(length: number): string {
  return `${length}px`;
}

/** Browsers have children that are too long to be spread out run out of their frame at its end. */
function overlapEvenly(graph: SceneGraph, node: DesignNode, element: HTMLElement): void {
  const nodes = graph.getChildren(node.id);
  const items = [...element.children].filter((child) => child instanceof HTMLElement);
  if (node.primaryAxisAlign === 'SPACE_BETWEEN' && node.layoutWrap === 'NO_WRAP' && isRowOrColumn(node)) {
    const isRow = node.layoutMode === 'HORIZONTAL';
    const lengthOf = (child: HTMLElement) => child.getBoundingClientRect()[isRow ? 'width' : 'height'];
    // The index `k` pairs an element with its node, so this filter has to run on the complete list
    // of children.
    const spread = items.filter((_, k) => shown(graph, node).includes(nodes[k]));
    const paddings = isRow ? node.paddingLeft + node.paddingRight : node.paddingTop + node.paddingBottom;
    const room = lengthOf(element) - paddings - spread.reduce((sum, child) => sum + lengthOf(child), 0);
    // The computed direction is needed because the node may say `AUTO` and inherit it.
    const start = !isRow ? 'marginTop' : getComputedStyle(element).direction === 'rtl' ? 'marginRight' : 'marginLeft';
    // In a width of 100 with paddings of 10 each, three children of 40 lack 40 pixels. The second
    // and third move back by 20 each, and the last one ends exactly at the padding. With a single
    // child the loop is empty, so nothing is divided by zero.
    if (room < 0) for (const child of spread.slice(1)) child.style[start] = px(room / (spread.length - 1));
  }
  for (const [k, child] of items.entries()) overlapEvenly(graph, nodes[k], child);
}

/**
 * Goes depth first and stops at the first mismatch, since one wrong box tends to shift others. The
 * root's own size isn't compared, only what lies below it.
 */
function firstDifference(graph: SceneGraph, node: DesignNode, element: HTMLElement): string | undefined {
  const own = element.getBoundingClientRect();
  for (const [index, child] of graph.getChildren(node.id).entries()) {
    const childElement = element.children[index];
    // What doesn't show or lies outside the flow is skipped with everything below it.
    if (!(childElement instanceof HTMLElement) || !child.visible || child.layoutPositioning === 'ABSOLUTE') continue;
    const rect = childElement.getBoundingClientRect();
    // The browser measures from the viewport, but a node's place counts from its parent, so the
    // parent's corner is subtracted.
    const expected = [rect.x - own.x, rect.y - own.y, rect.width, rect.height];
    const actual = [child.x, child.y, child.width, child.height];
    // Differences of up to a tenth of a pixel count as equal, which leaves room for the browser's
    // rounding.
    if (actual.some((value, k) => Math.abs(value - expected[k]) > 0.1))
      return `${node.layoutMode} ${index}: ${actual.map((v) => v.toFixed(1))} instead of ${expected.map((v) => v.toFixed(1))}`;
    const difference = firstDifference(graph, child, childElement);
    if (difference) return difference;
  }
  return undefined;
}

import {
  AlignContent,
  AlignItems,
  AlignSelf,
  type Dimension,
  Display,
  type MeasureFunction,
  Style,
  type StylePropertyValues,
  TaffyTree,
} from 'taffy-layout/wasm';
import { isRowOrColumn, type Size } from '#design/scene';
import { mainSide, paddingsAlong } from '../boxes/sides';
import type { LayoutBox } from './LayoutBox';

/** Works out the places and sizes of a box and of all below it, unrounded. */
export function calculateLayout(root: LayoutBox): void {
  calculate(root);
  // The engine applies a ratio, and breaks the lines of a text, before it knows how wide the parent makes them.
  for (let round = 0; round < longestChain && settle(root); round++) calculate(root);
}

/** A text can make a picture higher that keeps its ratio, and its width breaks the lines of another text. */
const longestChain = 2;

function calculate(root: LayoutBox): void {
  const tree = new TaffyTree();
  const styles = new Map<string, Style>();
  const ids = new Map<LayoutBox, bigint>();
  let hasTexts = false;
  /** Making a style takes longer than anything else here, and most boxes are like others. */
  const styleOf = (box: LayoutBox): Style => {
    const values = completeStyle(box.style);
    const key = JSON.stringify(values);
    const style = styles.get(key) ?? new Style(values);
    styles.set(key, style);
    return style;
  };
  const add = (box: LayoutBox): bigint => {
    const style = styleOf(box);
    hasTexts ||= box.measure !== undefined;
    const id = box.measure ? tree.newLeafWithContext(style, box) : tree.newWithChildren(style, box.children.map(add));
    ids.set(box, id);
    return id;
  };
  try {
    tree.disableRounding();
    const rootId = add(root);
    if (hasTexts) computeWithTexts(tree, rootId);
    else tree.computeLayout(rootId, unlimited);
    for (const [box, id] of ids) box.result = readResult(tree, id, box.style);
  } finally {
    for (const style of styles.values()) style.free();
    tree.free();
  }
}

const unlimited = { width: 'max-content', height: 'max-content' } as const;

/** The engine takes a failed measurement for an empty text, so errors are kept and thrown afterwards. */
function computeWithTexts(tree: TaffyTree, rootId: bigint): void {
  const errors: unknown[] = [];
  const measure: MeasureFunction = (known, available, _id, box: LayoutBox | undefined, style): Size => {
    style.free();
    if (!box?.measure || errors.length) return { width: 0, height: 0 };
    const isGiven = known.width !== undefined;
    const offered = known.width ?? (typeof available.width === 'number' ? available.width : undefined);
    try {
      const size = box.measure(offered, isGiven);
      const height = isGiven || offered === undefined ? heightAt(box, offered, size.height) : size.height;
      return { width: known.width ?? size.width, height: known.height ?? height };
    } catch (error) {
      errors.push(error);
      return { width: 0, height: 0 };
    }
  };
  tree.computeLayoutWithMeasure(rootId, unlimited, measure);
  if (errors.length) throw errors[0];
}

/** As measured, or as the round before has found: the engine makes room for a text at widths that this doesn't get. */
function heightAt(box: LayoutBox, width: number | undefined, measured: number): number {
  box.heights ??= new Map();
  const height = box.heights.get(width) ?? measured;
  box.heights.set(width, height);
  return height;
}

function readResult(tree: TaffyTree, id: bigint, { marginTop }: StylePropertyValues) {
  const layout = tree.getLayout(id);
  const { x, y, width, height } = layout;
  layout.free();
  return { x, y: typeof marginTop === 'number' ? y - marginTop : y, width, height };
}

/**
 * What holds unless a box says another thing. A given size that breaks its own limits would be shared out wrongly, and paddings that have no room
 * in it would make it larger.
 */
function completeStyle(style: StylePropertyValues): StylePropertyValues {
  const values = { flexShrink: 0, minWidth: 0, minHeight: 0, ...style };
  if (style.display === Display.Flex) values.alignContent ??= AlignContent.FlexStart;
  values.width = clampSize(values.width, values.minWidth, values.maxWidth);
  values.height = clampSize(values.height, values.minHeight, values.maxHeight);
  // A grid grows with its paddings, as in browsers.
  if (values.display === Display.Grid) return values;
  [values.paddingLeft, values.paddingRight] = fitPaddings(values.width, values.paddingLeft, values.paddingRight);
  [values.paddingTop, values.paddingBottom] = fitPaddings(values.height, values.paddingTop, values.paddingBottom);
  return values;
}

/** The one at the start counts. The other one becomes shorter for it, or even negative. */
function fitPaddings(size: Length, start: Padding = 0, end: Padding = 0): [Padding, Padding] {
  if (typeof size !== 'number' || typeof start !== 'number' || typeof end !== 'number') return [start, end];
  return [start, Math.min(end, size - start)];
}

type Padding = NonNullable<StylePropertyValues['paddingLeft']>;

type Length = Dimension | undefined;

function clampSize(size: Length, min: Length, max: Length): Dimension {
  if (typeof size !== 'number') return size ?? 'auto';
  return Math.max(Math.min(size, typeof max === 'number' ? max : size), typeof min === 'number' ? min : 0);
}

/** Gives what follows from the widths and heights found so far its size; answers whether anything got another one. */
function settle(box: LayoutBox, isOnLine = false): boolean {
  const { follower, heights, measure, result, style } = box;
  let isChanged = false;
  if (follower && result) {
    const { side, ratio } = follower;
    const size = side === 'height' ? result.width / ratio : result.height * ratio;
    isChanged = !isSameLength(style[side], size);
    style[side] = size;
  }
  const gap = overlappingGap(box);
  const gapField = box.node.layoutMode === 'VERTICAL' ? 'rowGap' : 'columnGap';
  if (gap !== undefined && !isSameLength(style[gapField], gap)) {
    isChanged = true;
    style[gapField] = gap;
  }
  if (measure && result && heights) {
    const { height } = measure(result.width, true);
    for (const [width, guess] of heights) {
      isChanged ||= !isSameLength(guess, height);
      heights.set(width, height);
    }
  }
  const baseline = isOnLine ? box.baseline?.() : undefined;
  if (baseline !== undefined && result) {
    // The engine takes the lower edge for it, and this moves that there without a change of the room.
    const marginTop = baseline - result.height;
    isChanged ||= !isSameLength(style.marginTop, marginTop);
    Object.assign(style, { marginTop, marginBottom: -marginTop });
  }
  for (const child of box.children) {
    const isLinedUp = style.alignItems === AlignItems.Baseline || child.style.alignSelf === AlignSelf.Baseline;
    isChanged = settle(child, isOnLine || isLinedUp) || isChanged;
  }
  return isChanged;
}

/**
 * How far children lie apart that overlap. They still take as much room as the longest of them; spread out in less room than they need, they share
 * that evenly.
 */
function overlappingGap({ node, children, result }: LayoutBox): number | undefined {
  const { itemSpacing, primaryAxisAlign, layoutWrap } = node;
  const isSpread = primaryAxisAlign === 'SPACE_BETWEEN';
  if (!isRowOrColumn(node) || !result || children.length < 2) return undefined;
  if (isSpread ? layoutWrap === 'WRAP' : itemSpacing >= 0) return undefined;
  const side = mainSide(node);
  const lengths = children.map(({ result }) => result?.[side] ?? 0);
  const sum = lengths.reduce((all, length) => all + length, 0);
  const gapIn = (room: number) => (room - sum) / (children.length - 1);
  return isSpread
    ? Math.min(0, gapIn(result[side] - paddingsAlong(node, side)))
    : Math.max(itemSpacing, gapIn(Math.max(...lengths)));
}

function isSameLength(a: Length, b: number): boolean {
  return typeof a === 'number' && Math.abs(a - b) < 0.001;
}

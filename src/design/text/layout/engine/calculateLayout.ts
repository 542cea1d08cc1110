import {
  AlignContent,
  type Dimension,
  Display,
  type MeasureFunction,
  Style,
  type StylePropertyValues,
  TaffyTree,
} from 'taffy-layout/wasm';
import type { Size } from '#design/scene';
import type { LayoutBox } from './LayoutBox';

/** Works out the places and sizes of a box and of all below it, unrounded. */
export function calculateLayout(root: LayoutBox): void {
  calculate(root);
  // The engine applies a ratio before it knows how far an item grows.
  if (settleFollowers(root)) calculate(root);
}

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
    for (const [box, id] of ids) box.result = readResult(tree, id);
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
    const offered = known.width ?? (typeof available.width === 'number' ? available.width : undefined);
    try {
      const { width, height } = box.measure(offered);
      return { width: known.width ?? width, height: known.height ?? height };
    } catch (error) {
      errors.push(error);
      return { width: 0, height: 0 };
    }
  };
  tree.computeLayoutWithMeasure(rootId, unlimited, measure);
  if (errors.length) throw errors[0];
}

function readResult(tree: TaffyTree, id: bigint) {
  const layout = tree.getLayout(id);
  const { x, y, width, height } = layout;
  layout.free();
  return { x, y, width, height };
}

/** What holds unless a box says another thing. A given size that breaks its own limits would be shared out wrongly. */
function completeStyle(style: StylePropertyValues): StylePropertyValues {
  const values = { flexShrink: 0, minWidth: 0, minHeight: 0, ...style };
  if (style.display === Display.Flex) values.alignContent ??= AlignContent.FlexStart;
  values.width = clampSize(values.width, values.minWidth, values.maxWidth);
  values.height = clampSize(values.height, values.minHeight, values.maxHeight);
  return values;
}

type Length = Dimension | undefined;

function clampSize(size: Length, min: Length, max: Length): Dimension {
  if (typeof size !== 'number') return size ?? 'auto';
  return Math.max(Math.min(size, typeof max === 'number' ? max : size), typeof min === 'number' ? min : 0);
}

/** Gives the sides that follow another one their sizes; answers whether there are any. */
function settleFollowers(box: LayoutBox): boolean {
  const { follower, result, style } = box;
  let isAny = false;
  if (follower && result) {
    const { side, ratio } = follower;
    style[side] = side === 'height' ? result.width / ratio : result.height * ratio;
    isAny = true;
  }
  for (const child of box.children) isAny = settleFollowers(child) || isAny;
  return isAny;
}

import { type DesignNode, fieldsWith, getSizingMode, isRowOrColumn, type SceneGraph } from '#design/scene';
import type { FieldOfPart } from '../../fields/figFields';
import { definedFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import { keptRawFields } from '../source/keptRawFields';
import { leadsNowhere } from '../variables/leadsNowhere';

type Stack = Partial<Fig.NodeChange>;
type StackWriter = (node: DesignNode) => Stack;

/** How a node lays out its children, and how it stands in its parent's layout. */
export function serializeLayoutProps(graph: SceneGraph, node: DesignNode): Fig.NodeChange {
  const { layout } = node.source.fig;
  const own = layout ? { ...keptStackFields(node, layout), ...changedStackFields(graph, node) } : newStackFields(node);
  const isStretched = !('stackChildAlignSelf' in own) || own.stackChildAlignSelf === 'AUTO';
  return {
    ...writeSizeLimits(node),
    ...own,
    ...(isStretched && stretchesInParent(graph, node) && { stackChildAlignSelf: 'STRETCH' }),
    ...(!(layout && isLayoutKept(node)) && writeFilledSizes(graph, node)),
    ...((node.counterAxisAlignContent !== 'AUTO' || 'stackCounterAlignContent' in keptRawFields(node)) && {
      stackCounterAlignContent: node.counterAxisAlignContent,
    }),
  };
}

/** No limit is zero below and infinite above. */
export function writeSizeLimits(node: DesignNode): Fig.NodeChange {
  const { targetAspectRatio, minWidth, minHeight, maxWidth, maxHeight } = node;
  return {
    ...(targetAspectRatio && { targetAspectRatio: { value: targetAspectRatio } }),
    ...((minWidth !== null || minHeight !== null) && { minSize: { value: { x: minWidth ?? 0, y: minHeight ?? 0 } } }),
    ...((maxWidth !== null || maxHeight !== null) && {
      maxSize: { value: { x: maxWidth ?? Infinity, y: maxHeight ?? Infinity } },
    }),
  };
}

/** The layout fields of a node that never was in a file. What makes a grid of it is written elsewhere. */
function newStackFields(node: DesignNode): Stack {
  return {
    ...(isRowOrColumn(node) && { stackMode: stackMode(node.layoutMode) ?? 'NONE' }),
    ...(node.layoutMode !== 'NONE' && {
      stackSpacing: node.itemSpacing,
      stackVerticalPadding: node.paddingTop,
      stackHorizontalPadding: node.paddingLeft,
      stackPaddingBottom: node.paddingBottom,
      stackPaddingRight: node.paddingRight,
      stackPrimarySizing: stackSize(node.primaryAxisSizing),
      stackCounterSizing: stackSize(node.counterAxisSizing),
      stackPrimaryAlignItems: node.primaryAxisAlign,
      stackCounterAlignItems: stackAlign(node.counterAxisAlign),
      ...(node.layoutWrap === 'WRAP' && { stackWrap: 'WRAP' }),
      ...(node.counterAxisSpacing > 0 && { stackCounterSpacing: node.counterAxisSpacing }),
      bordersTakeSpace: node.strokesIncludedInLayout,
    }),
    ...(node.itemReverseZIndex && { stackReverseZIndex: true }),
    ...(node.layoutPositioning === 'ABSOLUTE' && { stackPositioning: 'ABSOLUTE' }),
    ...(node.layoutGrow > 0 && { stackChildPrimaryGrow: node.layoutGrow }),
    ...(node.layoutAlignSelf !== 'AUTO' && { stackChildAlignSelf: node.layoutAlignSelf }),
  };
}

/** As the file said it, but for values that other programs don't know. */
function keptStackFields(node: DesignNode, layout: Stack): Stack {
  const { stackPadding, stackHorizontalPadding = stackPadding, stackVerticalPadding = stackPadding } = layout;
  const padding = (kept: number | undefined, own: number, derived = 0) => kept ?? (own === derived ? undefined : own);
  return definedFields<Stack>({
    ...layout,
    stackPaddingRight: padding(layout.stackPaddingRight, node.paddingRight, stackHorizontalPadding),
    stackPaddingBottom: padding(layout.stackPaddingBottom, node.paddingBottom, stackVerticalPadding),
    stackJustify: justify(layout.stackJustify),
    stackPrimaryAlignItems: justify(layout.stackPrimaryAlignItems),
    stackCounterAlignItems: layout.stackCounterAlignItems && stackAlign(layout.stackCounterAlignItems),
  });
}

/** What was edited since, or is left of a variable, by the file's name for it. */
function changedStackFields(graph: SceneGraph, node: DesignNode): Stack {
  const { editedFields } = node.source;
  // Variables give values without an edit, which stay when they are taken off.
  const left =
    node.layoutMode !== 'NONE' && editedFields.includes('boundVariables')
      ? numberFields
      : Object.keys(node.boundVariables).filter((field) => leadsNowhere(graph, node, field));
  return Object.assign({}, ...[...editedFields, ...left].map((field) => writerOf(field)?.(node)));
}

const numberFields = fieldsWith('variable', 'FLOAT');

const stackFieldWriters: { readonly [Field in Exclude<FieldOfPart<'stack'>, 'counterAxisAlignContent'>]: StackWriter } =
  {
    // Without a word about it, a row or column in a file is as long as what it holds.
    layoutMode: (node) => ({
      stackMode: stackMode(node.layoutMode) ?? 'NONE',
      ...(isRowOrColumn(node) && { stackPrimarySizing: stackSize(node.primaryAxisSizing) }),
    }),
    itemSpacing: ({ itemSpacing }) => ({ stackSpacing: itemSpacing }),
    paddingLeft: ({ paddingLeft }) => ({ stackHorizontalPadding: paddingLeft }),
    paddingRight: ({ paddingRight }) => ({ stackPaddingRight: paddingRight }),
    paddingTop: ({ paddingTop }) => ({ stackVerticalPadding: paddingTop }),
    paddingBottom: ({ paddingBottom }) => ({ stackPaddingBottom: paddingBottom }),
    primaryAxisSizing: ({ primaryAxisSizing }) => ({ stackPrimarySizing: stackSize(primaryAxisSizing) }),
    counterAxisSizing: ({ counterAxisSizing }) => ({ stackCounterSizing: stackSize(counterAxisSizing) }),
    primaryAxisAlign: ({ primaryAxisAlign }) => ({ stackPrimaryAlignItems: primaryAxisAlign }),
    counterAxisAlign: ({ counterAxisAlign }) => ({ stackCounterAlignItems: stackAlign(counterAxisAlign) }),
    layoutGrow: ({ layoutGrow }) => ({ stackChildPrimaryGrow: layoutGrow }),
    layoutAlignSelf: ({ layoutAlignSelf }) => ({ stackChildAlignSelf: layoutAlignSelf }),
    layoutPositioning: ({ layoutPositioning }) => ({ stackPositioning: layoutPositioning }),
    layoutWrap: ({ layoutWrap }) => ({ stackWrap: layoutWrap }),
    counterAxisSpacing: ({ counterAxisSpacing }) => ({ stackCounterSpacing: counterAxisSpacing }),
    strokesIncludedInLayout: ({ strokesIncludedInLayout }) => ({ bordersTakeSpace: strokesIncludedInLayout }),
    itemReverseZIndex: ({ itemReverseZIndex }) => ({ stackReverseZIndex: itemReverseZIndex }),
  };

function writerOf(field: string): StackWriter | undefined {
  return field in stackFieldWriters ? stackFieldWriters[field as keyof typeof stackFieldWriters] : undefined;
}

function stackMode(mode: DesignNode['layoutMode']): Fig.StackMode | undefined {
  return mode === 'GRID' ? undefined : mode;
}

function stackSize(sizing: DesignNode['primaryAxisSizing']): Fig.StackSize {
  return sizing === 'HUG' ? 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE' : 'FIXED';
}

function justify(value: Fig.StackJustify | undefined): Fig.StackJustify | undefined {
  return value === 'SPACE_EVENLY' ? 'SPACE_BETWEEN' : value;
}

/** Files say it of each child that it stretches, not of the frame. */
function stackAlign(align: DesignNode['counterAxisAlign']): Fig.StackAlign {
  return align === 'STRETCH' ? 'MIN' : align;
}

function stretchesInParent(graph: SceneGraph, node: DesignNode): boolean {
  const parent = graph.parentOf(node);
  const isLaidOut = node.layoutAlignSelf === 'AUTO' && node.layoutPositioning !== 'ABSOLUTE';
  return Boolean(isLaidOut && parent && isRowOrColumn(parent) && parent.counterAxisAlign === 'STRETCH');
}

const layoutFields: ReadonlySet<string> = new Set([
  'layoutMode',
  'primaryAxisSizing',
  'counterAxisSizing',
  'layoutGrow',
  'layoutAlignSelf',
  'layoutPositioning',
]);

function isLayoutKept({ source: { editedFields } }: DesignNode): boolean {
  return !editedFields.some((field) => layoutFields.has(field));
}

/** A size that the parent gives counts as the node's own in files. */
function writeFilledSizes(graph: SceneGraph, node: DesignNode): Stack {
  const filled = filledSizes(graph, node);
  return {
    ...(filled.includes('primary') && { stackPrimarySizing: 'FIXED' }),
    ...(filled.includes('counter') && { stackCounterSizing: 'FIXED' }),
  };
}

/** Which of them would follow what the node holds otherwise; undefined where the file's own words stay. */
export function huggedSizes(graph: SceneGraph, node: DesignNode): ReturnType<typeof filledSizes> | undefined {
  if (node.source.fig.layout && isLayoutKept(node)) return undefined;
  const sizings = { primary: node.primaryAxisSizing, counter: node.counterAxisSizing };
  return filledSizes(graph, node).filter((side) => sizings[side] === 'HUG');
}

function filledSizes(graph: SceneGraph, node: DesignNode) {
  if (!isRowOrColumn(node)) return [];
  const isRow = node.layoutMode === 'HORIZONTAL';
  const axes = { primary: isRow ? 'HORIZONTAL' : 'VERTICAL', counter: isRow ? 'VERTICAL' : 'HORIZONTAL' } as const;
  return (['primary', 'counter'] as const).filter((side) => getSizingMode(graph, node, axes[side]) === 'FILL');
}

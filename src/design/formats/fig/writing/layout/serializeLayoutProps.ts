import { type DesignNode, getSizingMode, isRowOrColumn, type SceneGraph } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { hasRecord } from '../source/layerInFile';
import { staleOf } from '../source/staleFields';
import { stretchesInParent } from './stretchesInParent';

/** How a node lays out its children, and how it stands in its parent's layout. */
export function serializeLayoutProps(graph: SceneGraph, node: DesignNode): Fig.NodeChange {
  return {
    ...writeSizeLimits(node),
    ...writeStack(node),
    ...writeOwnPlace(node),
    ...(stretchesInParent(graph, node) && { stackChildAlignSelf: 'STRETCH' }),
    ...writeFilledSizes(graph, node),
  };
}

/** No limit is zero below and infinite above. */
function writeSizeLimits(node: DesignNode): Fig.NodeChange {
  const { targetAspectRatio, minWidth, minHeight, maxWidth, maxHeight } = node;
  return {
    ...(targetAspectRatio && { targetAspectRatio: { value: targetAspectRatio } }),
    ...((minWidth !== null || minHeight !== null) && { minSize: { value: { x: minWidth ?? 0, y: minHeight ?? 0 } } }),
    ...((maxWidth !== null || maxHeight !== null) && {
      maxSize: { value: { x: maxWidth ?? Infinity, y: maxHeight ?? Infinity } },
    }),
  };
}

/** What makes a grid of a node is written elsewhere. */
function writeStack(node: DesignNode): Fig.NodeChange {
  const { layoutMode, itemSpacing, counterAxisSpacing, paddingTop, paddingRight, paddingBottom, paddingLeft } = node;
  const { primaryAxisSizing, counterAxisSizing } = node;
  const isLaidOut = layoutMode !== 'NONE';
  // Who takes off a layout finds all of it when it comes back.
  const hasDistances = isLaidOut || [itemSpacing, paddingTop, paddingRight, paddingBottom, paddingLeft].some(Boolean);
  return {
    ...(isRowOrColumn(node) && { stackMode: layoutMode === 'GRID' ? 'NONE' : layoutMode }),
    ...(hasDistances && {
      stackSpacing: itemSpacing,
      stackVerticalPadding: paddingTop,
      stackHorizontalPadding: paddingLeft,
      stackPaddingBottom: paddingBottom,
      stackPaddingRight: paddingRight,
    }),
    ...((isLaidOut || primaryAxisSizing === 'HUG') && { stackPrimarySizing: stackSize(primaryAxisSizing) }),
    ...((isLaidOut || counterAxisSizing === 'HUG') && { stackCounterSizing: stackSize(counterAxisSizing) }),
    ...(isLaidOut && {
      stackPrimaryAlignItems: node.primaryAxisAlign,
      stackCounterAlignItems: stackAlign(node.counterAxisAlign),
      bordersTakeSpace: node.strokesIncludedInLayout,
    }),
    ...(node.layoutWrap === 'WRAP' && { stackWrap: 'WRAP' }),
    ...(counterAxisSpacing > 0 && { stackCounterSpacing: counterAxisSpacing }),
    ...(node.counterAxisAlignContent !== 'AUTO' && { stackCounterAlignContent: node.counterAxisAlignContent }),
    ...(node.itemReverseZIndex && { stackReverseZIndex: true }),
  };
}

function writeOwnPlace({ layoutPositioning, layoutGrow, layoutAlignSelf }: DesignNode): Fig.NodeChange {
  return {
    ...(layoutPositioning === 'ABSOLUTE' && { stackPositioning: 'ABSOLUTE' }),
    ...(layoutGrow > 0 && { stackChildPrimaryGrow: layoutGrow }),
    ...(layoutAlignSelf !== 'AUTO' && { stackChildAlignSelf: layoutAlignSelf }),
  };
}

function stackSize(sizing: DesignNode['primaryAxisSizing']): Fig.StackSize {
  return sizing === 'HUG' ? 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE' : 'FIXED';
}

/** Files say it of each child that it stretches, not of the frame. */
function stackAlign(align: DesignNode['counterAxisAlign']): Fig.StackAlign {
  return align === 'STRETCH' ? 'MIN' : align;
}

/** A size that the parent gives counts as the node's own in files. */
function writeFilledSizes(graph: SceneGraph, node: DesignNode): Fig.NodeChange {
  const filled = filledSizes(graph, node);
  return {
    ...(filled.includes('primary') && { stackPrimarySizing: 'FIXED' }),
    ...(filled.includes('counter') && { stackCounterSizing: 'FIXED' }),
  };
}

/** Which of them would follow what the node holds otherwise; null where nobody needs to know, and undefined where the file's own fields stay. */
export function huggedSizes(context: FigWriteContext, node: DesignNode): FilledSizes | null | undefined {
  const stale = staleOf(context, node);
  if (hasRecord(node) && !stale.has('stackPrimarySizing') && !stale.has('stackCounterSizing')) return undefined;
  const { graph } = context;
  const hugged = filledButHugging(graph, node);
  // An instance that fills its parent would have those of its component otherwise.
  const component = filledSizes(graph, node).length ? graph.getNode(node.componentId ?? '') : undefined;
  return hugged.length || (component && filledButHugging(graph, component).length) ? hugged : null;
}

type FilledSizes = ReturnType<typeof filledSizes>;

function filledButHugging(graph: SceneGraph, node: DesignNode): FilledSizes {
  const sizings = { primary: node.primaryAxisSizing, counter: node.counterAxisSizing };
  return filledSizes(graph, node).filter((side) => sizings[side] === 'HUG');
}

function filledSizes(graph: SceneGraph, node: DesignNode) {
  if (!isRowOrColumn(node)) return [];
  const isRow = node.layoutMode === 'HORIZONTAL';
  const axes = { primary: isRow ? 'HORIZONTAL' : 'VERTICAL', counter: isRow ? 'VERTICAL' : 'HORIZONTAL' } as const;
  return (['primary', 'counter'] as const).filter((side) => getSizingMode(graph, node, axes[side]) === 'FILL');
}

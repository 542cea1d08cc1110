import { applyVectorCornerRounding, type DesignNode, keepsOutlines } from '#design/scene';
import type { FigGuid } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { childPositionKey } from './childPositionKey';
import { propertyReferenceEntries, writeComponentFields } from './components/writeComponentFields';
import { writeInstanceFields, writeUninheritedFields } from './components/writeInstanceFields';
import type { FigWriteContext } from './FigWriteContext';
import { freshGuid, nodeGuidForWrite } from './identity/nodeGuids';
import { serializeLayoutProps } from './layout/serializeLayoutProps';
import { strokePaintsWithBindings } from './look/figPaints';
import { serializeGeometry } from './look/serializeGeometry';
import { writePlacement } from './look/writePlacement';
import { writeShapeFields } from './look/writeShapeFields';
import { isPathText, mapToFigmaType } from './look/writtenNodeTypes';
import { resolveNodeForWrite } from './resolveNodeForWrite';
import { keptRawFields } from './source/keptRawFields';
import { mergeKeptRawFields } from './source/mergeKeptRawFields';
import { serializeVariableBindings, writeVariableModes } from './variables/nodeVariables';
import { writePluginData } from './writePluginData';

/** A node's record, followed by those of the layers in it. What an instance shows has none: its component has them. */
export function sceneNodeToNodeChanges(
  context: FigWriteContext,
  source: DesignNode,
  parent: FigGuid,
  index: number,
): Fig.NodeChange[] {
  return [...nodeRecords(context, source, parent, index)];
}

/** The same one by one, for whoever lets others work in between. */
export function* nodeRecords(
  context: FigWriteContext,
  source: DesignNode,
  parent: FigGuid,
  index: number,
): Generator<Fig.NodeChange> {
  const { graph, writeChildren } = context;
  const node = resolveNodeForWrite(context, source);
  const guid = nodeGuidForWrite(context, node.id) ?? freshGuid(context);
  const place = { guid, parentIndex: { guid: parent, position: childPositionKey(context, source, index) } };
  yield { ...place, ...writeNode(context, node) };
  const children = node.type === 'INSTANCE' || !writeChildren ? [] : graph.getChildren(node.id);
  const written = children.filter(({ internalOnly, sharedStyleType }) => !internalOnly && !sharedStyleType);
  for (const [k, child] of written.entries()) yield* nodeRecords(context, child, guid, k);
}

function writeNode(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { type, name, visible, opacity, sharedStyleType } = node;
  const strokePaints = strokePaintsWithBindings(context, node);
  const variableModeBySetMap = writeVariableModes(context, node);
  const record: Fig.NodeChange = {
    type: isPathText(node) ? 'TEXT_PATH' : mapToFigmaType(type),
    name,
    visible,
    opacity,
    phase: 'CREATED',
    ...writePlacement(node),
    ...(sharedStyleType && { styleType: sharedStyleType }),
    ...(type === 'GROUP' && { resizeToFit: true }),
    ...writeShapeFields(context, node),
    ...writeComponentFields(context, node, sceneNodeToNodeChanges),
    ...writeInstanceFields(context, node, sceneNodeToNodeChanges),
    ...(type === 'CANVAS' && { pageType: 'DESIGN' }),
    ...(strokePaints.length > 0 && { strokePaints }),
    ...serializeLayoutProps(context.graph, node),
    ...writeMask(node),
    ...serializeGeometry(withoutKeptGeometry(applyVectorCornerRounding(node)), context.blobs),
    ...serializeVariableBindings(context, node, propertyReferenceEntries(context, node)),
  };
  return {
    ...writeUninheritedFields(context, node, mergeKeptRawFields(context, node, record)),
    ...(variableModeBySetMap && { variableModeBySetMap }),
    ...writePluginData(context, node),
  };
}

function writeMask({ isMask, maskType, maskIsOutline }: DesignNode): Fig.NodeChange {
  // Files have one name for both kinds of outlines.
  return isMask
    ? { mask: true, maskType: maskType === 'VECTOR' ? 'OUTLINE' : maskType, ...(maskIsOutline && { maskIsOutline }) }
    : {};
}

/** Outlines that nobody edited go back with what the node has kept, and so do those that only its file had worked out, or not at all. */
function withoutKeptGeometry(node: DesignNode): DesignNode {
  const kept = keptRawFields(node);
  const hasPaths = 'fillGeometry' in kept || 'strokeGeometry' in kept || !keepsOutlines(node);
  return {
    ...node,
    ...(hasPaths && { fillGeometry: [], strokeGeometry: [] }),
    ...('vectorData' in kept && { vectorNetwork: null }),
  };
}

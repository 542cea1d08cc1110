import { applyVectorCornerRounding, type DesignNode, keepsOutlines } from '#design/scene';
import type { FigGuid } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { childPositionKey } from './childPositionKey';
import { propertyReferenceEntries, writeComponentFields } from './components/writeComponentFields';
import { writeInstanceFields, writeUninheritedFields } from './components/writeInstanceFields';
import { withOverrides } from './components/writeOverrides';
import { blobIndexOf, type FigWriteContext } from './FigWriteContext';
import { freshGuid, nodeGuidForWrite } from './identity/nodeGuids';
import { serializeLayoutProps } from './layout/serializeLayoutProps';
import { strokePaintsWithBindings } from './look/figPaints';
import { serializeGeometry } from './look/serializeGeometry';
import { writePlacement } from './look/writePlacement';
import { writeShapeFields } from './look/writeShapeFields';
import { isPathText, mapToFigmaType } from './look/writtenNodeTypes';
import { resolveNodeForWrite } from './resolveNodeForWrite';
import { changedFields, hasRecord } from './source/layerInFile';
import { withHeldFields } from './source/withHeldFields';
import { isUsedElsewhere, WrittenLayers, writtenChildren } from './unfolding/WrittenLayers';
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
  const guid = nodeGuidForWrite(context, source.id) ?? freshGuid(context);
  const place = { guid, parentIndex: { guid: parent, position: childPositionKey(context, source, index) } };
  yield { ...place, ...writeOnce(context, source) };
  const children = writeChildren ? writtenChildren(graph, source) : [];
  for (const [k, child] of children.entries()) yield* nodeRecords(context, child, guid, k);
}

/** The record of a layer, which instances of the component around it ask for, too. */
function writeOnce(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { graph, remembered } = context;
  const known = remembered.records.get(node);
  if (known) return known;
  const record = writeNode(context, node);
  if (isUsedElsewhere(graph, node)) remembered.records.set(node, record);
  return record;
}

function writeNode(context: FigWriteContext, source: DesignNode): Fig.NodeChange {
  const node = resolveNodeForWrite(context, source);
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
    ...writeInstanceFields(context, node),
    ...(type === 'CANVAS' && { pageType: 'DESIGN' }),
    ...(strokePaints.length > 0 && { strokePaints }),
    ...serializeLayoutProps(context.graph, node),
    ...writeMask(node),
    // The radius of a whole vector stands in its record, and not in its outline.
    ...writeOutlines(context, node.cornerRadius ? node : applyVectorCornerRounding(node)),
    ...serializeVariableBindings(context, node, propertyReferenceEntries(context, node)),
  };
  const whole = {
    ...writeUninheritedFields(context, node, withHeldFields(context, node, record)),
    ...(variableModeBySetMap && { variableModeBySetMap }),
    ...writePluginData(context, node),
  };
  if (type !== 'INSTANCE') return whole;
  const layers = context.remembered.layers ?? new WrittenLayers(context, (each) => writeOnce(context, each));
  context.remembered.layers = layers;
  return withOverrides(context, layers, source, whole, sceneNodeToNodeChanges);
}

function writeMask({ isMask, maskType, maskIsOutline }: DesignNode): Fig.NodeChange {
  // Files have one name for both kinds of outlines.
  return isMask
    ? { mask: true, maskType: maskType === 'VECTOR' ? 'OUTLINE' : maskType, ...(maskIsOutline && { maskIsOutline }) }
    : {};
}

/** Outlines go back as they were with a layer of which nothing has changed. Those that only a file had worked out for a box or a star do so or not at all. */
function writeOutlines(context: FigWriteContext, node: DesignNode): Fig.NodeChange {
  const { graph, blobs } = context;
  if (!keepsOutlines(node)) return serializeGeometry({ ...node, fillGeometry: [], strokeGeometry: [] }, addOnce);
  if (!hasRecord(node)) return serializeGeometry(node, (bytes) => blobs.push(bytes) - 1);
  return changedFields(graph, node).size ? serializeGeometry(node, addOnce) : {};

  /** Much of it can be what its old record brings along. */
  function addOnce(bytes: Uint8Array): number {
    return blobIndexOf(context, bytes);
  }
}

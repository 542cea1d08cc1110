import { type DesignNode, getComponentPropertyDefinitions, instancesAround, type SceneGraph } from '#design/scene';
import { NULL_FIG_GUID } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { sourceComponentOf } from '../identity/instanceAddresses';
import { propertyGuidForWrite } from '../identity/nodeGuids';
import { type WriteTree, writeSlotContent } from './writeSlotContent';
import { componentPropValue, componentPropVariableData, slotContentData } from './writtenPropertyValues';

type Assignments = DesignNode['componentPropertyAssignments'];

/** What an instance has chosen for the properties of its component, but for what it has in a file anyway. */
export function writeAssignments(
  context: FigWriteContext,
  node: DesignNode,
  writeTree: WriteTree,
): Fig.ComponentPropAssignment[] {
  const taken = choicesForPlace(context.graph, node);
  const chosen = { ...defaultsInstead(context.graph, node, taken), ...node.componentPropertyAssignments };
  return Object.entries(chosen).flatMap(([propertyId, text]) => {
    const type = context.componentPropertyDefinitionsById.get(propertyId)?.type;
    const defID = propertyGuidForWrite(context, propertyId);
    const isOwn = Object.hasOwn(node.componentPropertyAssignments, propertyId);
    if (type === 'SLOT' && !isOwn) return [{ defID, varValue: slotContentData(NULL_FIG_GUID) }];
    // A slot outlives the component that defined it where others show it.
    if (!type || type === 'SLOT') return writeSlotContent(context, node, propertyId, defID, writeTree);
    if (taken[propertyId] === text) return [];
    const value = componentPropValue(context, type, text);
    return [{ defID, value, varValue: componentPropVariableData(value) }];
  });
}

/**
 * What was chosen for an instance's place in the component around it. Files give it also to another one that was put there, while in the studio that
 * follows nothing there from then on.
 */
function choicesForPlace(graph: SceneGraph, node: DesignNode): Assignments {
  const [holder] = instancesAround(graph, node);
  if (!holder?.instanceOverrides.descendants.get(node.id)?.has('componentId')) return {};
  return choicesShown(graph, graph.getNode(sourceComponentOf(holder, node) ?? ''));
}

function choicesShown(graph: SceneGraph, node: DesignNode | undefined): Assignments {
  if (node?.type !== 'INSTANCE') return {};
  const taken = choicesForPlace(graph, node);
  const followed = Object.keys(taken).length ? {} : choicesShown(graph, graph.getNode(node.componentId ?? ''));
  return { ...taken, ...followed, ...defaultsInstead(graph, node, taken), ...node.componentPropertyAssignments };
}

/** The defaults that an instance shows where another choice was made for its place. */
function defaultsInstead(graph: SceneGraph, node: DesignNode, taken: Assignments): Assignments {
  const missing = Object.keys(taken).filter((id) => !Object.hasOwn(node.componentPropertyAssignments, id));
  if (!missing.length) return {};
  const definitions = getComponentPropertyDefinitions(graph, node).filter(({ id }) => missing.includes(id));
  return Object.fromEntries(definitions.map(({ id, defaultValue }) => [id, defaultValue]));
}

import {
  type DesignNode,
  findPropertyReferences,
  getComponentPropertyDefinitions,
  layersBelow,
  type SceneGraph,
  setInstancePropertyValue,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { writeText } from './propertySources';

/** Gives a text that was typed to the property that it shows: an instance chooses it, a component offers it to all. Other layers with the property follow. */
export function editLinkedText({ graph, runLayoutForNode }: EditorContext, text: DesignNode): void {
  const source = graph.getNode(text.componentId ?? '');
  const propertyId = textProperty(text) ?? (source && textProperty(source));
  const owner = propertyId && ownerOf(graph, text, propertyId);
  if (!owner) return;
  const definition = getComponentPropertyDefinitions(graph, owner).find(({ id }) => id === propertyId);
  if (definition && owner.type === 'INSTANCE') setInstancePropertyValue(graph, owner.id, definition, text.text);
  else {
    const componentPropertyDefinitions = owner.componentPropertyDefinitions.map((each) =>
      each.id === propertyId ? { ...each, defaultValue: text.text } : each,
    );
    graph.updateNode(owner.id, { componentPropertyDefinitions });
  }
  for (const node of linkedTexts(graph, owner, propertyId)) {
    if (node === text) continue;
    writeText(graph, node, text.text);
    runLayoutForNode(node.id);
  }
}

/** The nearest instance or component around the text that has the property. */
function ownerOf(graph: SceneGraph, text: DesignNode, propertyId: string): DesignNode | undefined {
  return graph.closest(text.id, (node) => {
    const definitions =
      node.type === 'INSTANCE' ? getComponentPropertyDefinitions(graph, node) : node.componentPropertyDefinitions;
    return definitions.some(({ id, type }) => id === propertyId && type === 'TEXT');
  });
}

function linkedTexts(graph: SceneGraph, owner: DesignNode, propertyId: string): DesignNode[] {
  if (owner.type === 'INSTANCE') {
    return findPropertyReferences(graph, owner, propertyId).flatMap(({ node, field }) =>
      field === 'TEXT' ? node : [],
    );
  }
  return layersBelow(graph, owner.id).filter((node) => textProperty(node) === propertyId);
}

function textProperty({ componentPropertyReferences }: DesignNode): string | undefined {
  return componentPropertyReferences.find(({ field }) => field === 'TEXT')?.propertyId;
}

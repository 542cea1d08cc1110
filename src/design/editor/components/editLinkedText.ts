/*
 * Stores the words of a text layer with the instance or component that settles its TEXT property,
 * then writes them to the other layers there that show it. The property is found first, then its
 * owner, then those layers. Without an owner, or with a definition of another type, nothing
 * changes.
 */
import {
  type DesignNode,
  findPropertyReferences,
  layersBelow,
  type SceneGraph,
  setInstancePropertyValue,
} from '#design/scene';
import { fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import { propertyOwner, replaceDefinition } from './propertyDefinitions';

/** Gives a text that was typed to the property that it shows: an instance chooses it, a component offers it to all. Other layers with the property follow. */
export function editLinkedText({ graph }: EditorContext, text: DesignNode): void {
  const source = graph.getNode(text.componentId ?? '');
  // The layer's own reference comes first; without one, the reference of the node that its
  // componentId names counts.
  const propertyId = textProperty(text) ?? (source && textProperty(source));
  const found = propertyOwner(graph, text, propertyId ?? '', 'TEXT');
  if (found?.definition.type !== 'TEXT') return;
  const { owner, definition } = found;
  // The typed layer has the new words already, so only the rest are written below.
  const others = linkedTexts(graph, owner, definition.id).filter((node) => node !== text);
  fitChangedTexts(graph, () => {
    if (owner.type === 'INSTANCE') setInstancePropertyValue(graph, owner.id, definition, text.text);
    else replaceDefinition(graph, owner, { ...definition, defaultValue: text.text });
    for (const { id } of others) graph.updateNode(id, { text: text.text });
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

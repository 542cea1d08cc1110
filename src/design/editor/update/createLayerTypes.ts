/*
 * Turns frames, groups and sections into one another by writing the new type together with the
 * fields that it needs. A conversion has to pass two checks: the table of types that may become
 * the wanted one, and what the layer's parent and children allow. All that it writes belongs to
 * one step.
 */
import type { DesignNode, NodeChanges } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable } from '../guards/ensureInstancePartsEditable';
import { fitGroupsAround } from '../structure/fitGroupsAround';

export type ContainerType = 'FRAME' | 'GROUP' | 'SECTION';

/** Makes frames, groups and sections of each other. */
export function createLayerTypes(context: EditorContext) {
  const { recordStep } = context;

  function allowedLayerTypes(node: DesignNode): ContainerType[] {
    const { graph } = context;
    const parentType = graph.parentOf(node)?.type;
    // A frame can't hold a section, a group can't be empty, and a section lies only on a page or
    // in another section.
    const isAllowed = {
      FRAME: !graph.getChildren(node.id).some(({ type }) => type === 'SECTION'),
      GROUP: node.type !== 'SECTION' && node.childIds.length > 0,
      SECTION: parentType === 'CANVAS' || parentType === 'SECTION',
    };
    return types.filter((type) => isAllowed[type]);
  }

  return {
    allowedLayerTypes,
    convertLayerType(id: string, type: ContainerType): void {
      const { graph } = context;
      const node = graph.getNode(id);
      // `allowedLayerTypes` can also answer the type that the node already has; `convertible`
      // rules that out, as it does components and texts.
      if (!node || !convertible[type].includes(node.type) || !allowedLayerTypes(node).includes(type)) return;
      recordStep(`Convert to ${type.toLowerCase()}`, () => {
        if (node.parentId && !ensureInstancePartsEditable(context, [node.parentId])) return;
        graph.updateNode(id, { type, ...fieldsOf[type](node) });
        // Runs once the type is written: a padded frame is larger than its layers, a group is as
        // large as they are.
        if (type === 'GROUP') fitGroupsAround(context, [id]);
      });
    },
  };
}

const types = ['FRAME', 'GROUP', 'SECTION'] as const;

const convertible: Record<ContainerType, readonly string[]> = {
  FRAME: ['GROUP', 'SECTION'],
  GROUP: ['FRAME'],
  SECTION: ['FRAME', 'GROUP'],
};

const fieldsOf: Record<ContainerType, (node: DesignNode) => NodeChanges> = {
  FRAME: () => ({ clipsContent: true }),
  GROUP: () => ({
    fills: [],
    strokes: [],
    cornerRadius: 0,
    topLeftRadius: 0,
    topRightRadius: 0,
    bottomRightRadius: 0,
    bottomLeftRadius: 0,
    independentCorners: false,
    layoutMode: 'NONE',
    clipsContent: false,
    layoutGrids: [],
    fillStyleId: null,
    strokeStyleId: null,
    gridStyleId: null,
  }),
  // Strokes are copied, not changed in place, as the node still holds the old ones.
  SECTION: ({ strokes }) => ({
    opacity: 1,
    effects: [],
    effectStyleId: null,
    clipsContent: false,
    layoutMode: 'NONE',
    strokeWeight: 1,
    strokes: strokes.map((stroke) => ({ ...stroke, weight: 1 })),
  }),
};

/*
 * Draws ids, names, numbers and paints from an open design, as arguments for random calls. The
 * functions look at the editor when they are called, so they follow page switches and edits, and
 * layers come from the current page alone. Those that give an owner and something of it draw the
 * owner first, so that the two belong together. An id need not fit its command, since layer drops
 * the wanted types in a twentieth of its calls.
 */
import type { DesignNode, DesignNodeType, Paint, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import type { Chance } from '#platform/testing';
import type { Editor } from '../../core/createEditor';

export type Choices = ReturnType<typeof createChoices>;

/** Things of the open design, by chance. Where there are none, the id is one of nothing. */
export function createChoices(editor: Editor, chance: Chance) {
  const idOf = (items: readonly { readonly id: string }[]) => (items.length ? chance.pick(items).id : 'nothing');

  function layers(...types: DesignNodeType[]): DesignNode[] {
    const { graph, state } = editor;
    return graph
      .flattenTree(state.currentPageId)
      .map(({ node }) => node)
      .filter(({ type }) => !types.length || types.includes(type));
  }
  /** Mostly of the given types, where one counts. */
  const layer = (...types: DesignNodeType[]) => idOf(layers(...(chance.is(0.95) ? types : [])));

  /** Some of one parent, or any. */
  function some(...types: DesignNodeType[]): string[] {
    // May be of another type, or "nothing". Then there is no parent to find, and the others come
    // from the whole page.
    const first = layer(...types);
    const parent = editor.getNode(first)?.parentId;
    const others = chance.is(0.7) && parent ? editor.getChildren(parent) : layers();
    const fitting = others.filter(({ type }) => !types.length || types.includes(type));
    // Picks may repeat each other or the first, which the set below clears up: a with b, a, b
    // gives a, b.
    const more = fitting.length ? Array.from({ length: chance.whole(0, 3) }, () => idOf(fitting)) : [];
    return [...new Set([first, ...more])];
  }

  const recordsOf = (graph: SceneGraph) => [...graph.variableCollections.values()];
  function modeOf(collectionId: string): string {
    const modes = editor.getCollection(collectionId)?.modes ?? [];
    return modes.length ? chance.pick(modes).modeId : 'nothing';
  }

  /** A property of a component, a set or an instance. */
  function property(...types: DesignNodeType[]): [ownerId: string, propertyId: string] {
    // Goes through layers and not layer, so the types hold in every call. Owners without
    // definitions have a length of 0 and drop out.
    const owners = layers(...types).filter(({ componentPropertyDefinitions: { length } }) => length);
    const id = idOf(owners);
    return [id, idOf(editor.getNode(id)?.componentPropertyDefinitions ?? [])];
  }

  return {
    chance,
    layer,
    some,
    selected: () => [...editor.state.selectedIds],
    container: () => layer('FRAME', 'GROUP', 'SECTION', 'COMPONENT', 'INSTANCE', 'BOOLEAN_OPERATION', 'COMPONENT_SET'),
    /** A parent with its children the other way round. */
    turnedOrder(): [parentId: string, order: string[]] {
      const id = layer();
      return [
        id,
        editor
          .getChildren(id)
          .map((child) => child.id)
          .toReversed(),
      ];
    },
    page: () => idOf(editor.getPages()),
    fullestPage(): string {
      const sizes = editor.getPages().map(({ id }) => ({ id, size: editor.graph.flattenTree(id).length }));
      // Needs at least one page, as reduce has no start value here. Of equally full ones the first
      // wins: sizes 4, 9, 9 give the second page.
      return sizes.reduce((fullest, page) => (page.size > fullest.size ? page : fullest)).id;
    },
    currentPage: () => editor.state.currentPageId,
    collection: () => idOf(recordsOf(editor.graph)),
    mode(): [collectionId: string, modeId: string] {
      const id = idOf(recordsOf(editor.graph));
      return [id, modeOf(id)];
    },
    variable: () => idOf([...editor.graph.variables.values()]),
    property,
    /** With a value of it. */
    variant(): [setId: string, propertyId: string, value: string] {
      const [setId, propertyId] = property('COMPONENT_SET');
      const options = editor.getVariantOptions(setId, propertyId);
      return [setId, propertyId, options.length ? chance.pick(options) : ''];
    },
    // Without the twentieth that layer lets through, this is a frame with slot content or
    // "nothing".
    slot: () => idOf(layers('FRAME').filter(isSlot)),
    guide(): [ownerId: string, guideId: string] {
      const page = editor.getNode(editor.state.currentPageId);
      // The page can have guides of its own, so it stands beside its layers.
      const id = idOf([...(page ? [page] : []), ...layers()].filter(({ guides }) => guides.length));
      return [id, idOf(editor.getNode(id)?.guides ?? [])];
    },
    place: () => chance.whole(-500, 1500),
    size: () => chance.whole(1, 400),
    index: () => chance.whole(0, 6),
    // A blank name and ones with slashes, commas, equals signs, dots and stars try out code that
    // splits or matches names.
    name: () => chance.pick(['Card', 'Button/Small', 'Size=Big, State=Hover', ' ', 'Row 7', 'a.b*c']),
    paint: (): Paint => solid(chance.number(0, 1), chance.number(0, 1), chance.number(0, 1)),
  };
}

function isSlot({ componentPropertyReferences }: DesignNode): boolean {
  return componentPropertyReferences.some(({ field }) => field === 'SLOT_CONTENT');
}

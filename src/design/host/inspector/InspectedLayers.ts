import type { Editor } from '#design/editor';
import { type DesignNode, isPlacedByComponent, type NodeChanges } from '#design/scene';
import type { DesignShell } from '../shell/createDesignShell';
import type { LayerEdits } from './createLayerEdits';
import type { ValueEdit } from './fields/ValueEdit';
import { sharedValue } from './sharedValue';

/** The selected layers, as every section of the panel gets them. */
export interface InspectedLayers {
  readonly editor: Editor;
  readonly act: DesignShell['act'];
  readonly edits: LayerEdits;
  /** The first. */
  readonly node: DesignNode;
  readonly nodes: readonly DesignNode[];
  /** The first lies in another layer and not on the page itself. */
  readonly isInContainer: boolean;
  readonly isInAutoLayout: boolean;
  /** An auto layout says where the first one lies. */
  readonly isPlaced: boolean;
  /** Whether all of them lie in instances, where components say their places. */
  readonly arePlacedByComponents: boolean;
  /** What all of them have; undefined where they differ. */
  shared<Value>(read: (node: DesignNode) => Value): Value | undefined;
  /** The layers that fit; null when none does. */
  only(fits: (node: DesignNode) => boolean): InspectedLayers | null;
  /** The same values for all of them. */
  readonly fields: ValueEdit<NodeChanges>;
  /** What follows from a value for each of them, as it was before. */
  editEach<Value>(changesOf: (node: DesignNode, value: Value) => NodeChanges): ValueEdit<Value>;
}

/** null when nothing is selected. */
export function inspectLayers(
  editor: Editor,
  act: DesignShell['act'],
  edits: LayerEdits,
  nodes: readonly DesignNode[] = editor.graph.getNodes(editor.state.selectedIds),
): InspectedLayers | null {
  const [node] = nodes;
  if (!node) return null;
  const parent = editor.graph.parentOf(node);
  const isInAutoLayout = parent !== undefined && parent.layoutMode !== 'NONE';
  return {
    editor,
    act,
    edits,
    node,
    nodes,
    isInContainer: parent !== undefined && parent.type !== 'CANVAS',
    isInAutoLayout,
    isPlaced: isInAutoLayout && node.layoutPositioning !== 'ABSOLUTE',
    arePlacedByComponents: nodes.every((each) => isPlacedByComponent(editor.graph, each)),
    shared: (read) => sharedValue(nodes, read),
    only: (fits) => inspectLayers(editor, act, edits, nodes.filter(fits)),
    fields: edits('Edit properties', () => (changes) => nodes.map(({ id }) => [id, changes])),
    editEach: (changesOf) =>
      edits('Edit properties', () => {
        const before = nodes.map((each) => ({ ...each }));
        return (value) => before.map((each) => [each.id, changesOf(each, value)]);
      }),
  };
}

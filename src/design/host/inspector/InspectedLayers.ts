import type { Editor } from '#design/editor';
import type { DesignNode, NodeChanges } from '#design/scene';
import type { DesignShell } from '../shell/createDesignShell';
import type { LayerEdits } from './createLayerEdits';
import type { ValueEdit } from './fields/ValueEdit';
import { releaseEditedPaints } from './paints/releaseEditedPaints';

/** The selected layers, as every section of the panel gets them. */
export interface InspectedLayers {
  readonly editor: Editor;
  readonly act: DesignShell['act'];
  readonly edits: LayerEdits;
  /** The first, whose values show. */
  readonly node: DesignNode;
  readonly nodes: readonly DesignNode[];
  /** The first lies in another layer and not on the page itself. */
  readonly isInContainer: boolean;
  readonly isInAutoLayout: boolean;
  /** An auto layout says where the first one lies. */
  readonly isPlaced: boolean;
  /** All of them lie in the same one, so that something can be made around them. */
  readonly areSiblings: boolean;
  /** The same values for all of them. */
  readonly fields: ValueEdit<NodeChanges>;
}

/** null when nothing is selected. */
export function inspectLayers(editor: Editor, act: DesignShell['act'], edits: LayerEdits): InspectedLayers | null {
  const nodes = editor.graph.getNodes(editor.state.selectedIds);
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
    areSiblings: nodes.every(({ parentId }) => parentId === node.parentId),
    fields: edits('Edit properties', () => {
      // Selected letters have colours of their own.
      const editsOf = nodes.map((each) =>
        editor.getTextSelectionStyle(each)
          ? (changes: NodeChanges) => changes
          : releaseEditedPaints(editor.graph, each),
      );
      return (changes: NodeChanges) => nodes.map(({ id }, k) => [id, editsOf[k](changes)] as const);
    }),
  };
}

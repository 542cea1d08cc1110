import { clamp, isDeepEqual } from '#basics';
import {
  type DesignNode,
  getSnapshotChildren,
  type NodeChanges,
  type NodeField,
  outermostInstance,
  outlineAtSize,
  resizeChildrenByConstraints,
} from '#design/scene';
import { applyVariablesWithLayout, withLayout, withTextLayout } from '#design/text';
import { editLinkedText } from '../components/editLinkedText';
import { leaveProperty } from '../components/propertySources';
import { setLinkedVisibility } from '../components/setLinkedVisibility';
import type { EditorContext } from '../core/EditorContext';
import { nameAfterText } from '../text/nameAfterText';
import { bindingsAfter } from '../variables/bindingsAfter';
import { constrainLayers } from './constrainLayers';
import type { TextRanges } from './createTextRanges';
import { writeLayer } from './writeLayer';

/** What decides, together with the component, where a layer lies in an instance. */
const placingFields = [
  'width',
  'height',
  'layoutMode',
  'textAlignHorizontal',
  'textAutoResize',
] as const satisfies NodeField[];

export type NodeUpdates = ReturnType<typeof createNodeUpdates>;

/** Changes fields of layers, with all that follows from them. Of an edited text, styles go to the selected letters. */
export function createNodeUpdates(context: EditorContext, ranges: TextRanges) {
  const { recordStep } = context;

  /** `shareWords` gives a new text to the property that it shows, before the instance around says again what it had chosen. */
  function write(node: DesignNode, changes: NodeChanges, shareWords?: () => void): void {
    const { graph } = context;
    const { id, width, height } = node;
    const left = 'width' in changes || 'height' in changes ? layersLeftBehind(node) : null;
    const outline = outlineAtSize(node, changes);
    const laidOut = Object.entries(withTextLayout(graph, node, changes));
    // Where a text lies once its letters made it wider.
    const isPlace = ([field]: readonly [string, unknown]) => (field === 'x' || field === 'y') && !(field in changes);
    if (!writeLayer(graph, id, Object.fromEntries(laidOut.filter((each) => !isPlace(each))))) return;
    const constraints = Object.entries(changes).filter(([field]) => field.endsWith('Constraint'));
    if (constraints.length) constrainLayers(graph, [node], Object.fromEntries(constraints));
    // No changes of its own, so that a layer of an instance goes on following the component's.
    const followed = { ...outline, ...Object.fromEntries(laidOut.filter(isPlace)) };
    if (Object.keys(followed).length) graph.updateNode(id, followed);
    // Lines stay as thick as in other instances.
    const inside = left ? resizeChildrenByConstraints(graph, id, { width, height }, node, left) : [];
    for (const [layerId, { strokes: _, ...place }] of inside) graph.updateNode(layerId, place);
    shareWords?.();
    const placing = placingFields.some((field) => field in changes) ? outermostInstance(graph, node) : undefined;
    if (placing) graph.syncInstance(placing.id);
    if ('variableModes' in changes) applyVariablesWithLayout(graph, { subtrees: [id] });
  }

  /** What an instance shows whose component was deleted: nothing else brings it along when the instance gets another size. */
  function layersLeftBehind(node: DesignNode) {
    const { graph } = context;
    const isLeft = node === outermostInstance(graph, node) && !graph.getNode(node.componentId ?? '');
    return isLeft ? getSnapshotChildren(graph, node.id) : null;
  }

  function updateNodeWithUndo(id: string, changes: NodeChanges, label = 'Update'): void {
    const node = context.graph.getNode(id);
    if (!node) return;
    recordStep(label, () => {
      const { text, visible } = changes;
      const textBefore = node.text;
      ranges.forget();
      const narrowed = ranges.narrow(node, changes);
      write(node, narrowed, text === undefined ? undefined : () => editLinkedText(context, node));
      if (text !== undefined) nameAfterText(context.graph, node, textBefore);
      if (visible !== undefined) setLinkedVisibility(context, id, visible);
    });
  }

  return {
    /** Without a step of the history. */
    updateNode(id: string, changes: NodeChanges): void {
      const node = context.graph.getNode(id);
      if (!node) return;
      const shown = ranges.show(node, changes);
      const boundVariables = bindingsAfter(context.graph, node, shown);
      const changed = { ...shown, ...(!isDeepEqual(boundVariables, node.boundVariables) && { boundVariables }) };
      withLayout(context.graph, () => write(node, changed));
    },
    updateNodeWithUndo,
    getTextSelectionStyle: ranges.selectionStyle,

    /** With a merge key, all changes of one drag are one step. */
    setOpacity(value: number, mergeKey?: string): void {
      if (!Number.isFinite(value)) return;
      const opacity = clamp(value, 0, 1);
      recordStep(
        'Set opacity',
        () => {
          for (const id of context.state.selectedIds)
            if (context.graph.getNode(id)?.opacity !== opacity) updateNodeWithUndo(id, { opacity });
        },
        mergeKey,
      );
    },

    bindVariable(id: string, field: string, variableId: string): void {
      const { graph } = context;
      const node = graph.getNode(id);
      if (!node) return;
      recordStep('Bind variable', () => {
        graph.bindVariable(id, field, variableId);
        leaveProperty(graph, node, field);
        applyVariablesWithLayout(graph, { subtrees: [id] });
      });
    },
    unbindVariable(id: string, field: string): void {
      const { graph } = context;
      if (!Object.hasOwn(graph.getNode(id)?.boundVariables ?? {}, field)) return;
      recordStep('Unbind variable', () => {
        graph.unbindVariable(id, field);
        applyVariablesWithLayout(graph, { subtrees: [id] });
      });
    },
  };
}

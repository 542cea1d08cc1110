import { isDeepEqual } from '#basics';
import { type DesignNode, type NodeChanges, paintOfBinding } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { createLayerTypes } from '../update/createLayerTypes';
import type { NodeUpdates } from '../update/createNodeUpdates';

/** What would do away with an issue that was found in the design. */
export type IssueFix =
  /** `path` names the colour of a paint: "fills/0/color". */
  | { readonly kind: 'bind-variable'; readonly path: string; readonly variableId: string }
  | { readonly kind: 'set'; readonly changes: NodeChanges }
  | { readonly kind: 'convert-to-frame' | 'delete' };

interface Neighbours
  extends Pick<NodeUpdates, 'updateNodeWithUndo' | 'bindVariable'>,
    Pick<ReturnType<typeof createLayerTypes>, 'convertLayerType'> {
  deleteNodes(ids: Iterable<string>): void;
}

/** Mends what was found wrong with the design, where it is still so. */
export function createIssueFixes(
  context: EditorContext,
  { updateNodeWithUndo, bindVariable, convertLayerType, deleteNodes }: Neighbours,
) {
  /** Layers that belong to a component stay what they are. */
  function isFree(node: DesignNode): boolean {
    const isComponent = ({ type }: DesignNode) => componentTypes.has(type);
    return !node.locked && !(node.parentId && context.graph.closest(node.parentId, isComponent));
  }

  /** Whether the variable has just the colour that the paint has, and the paint doesn't follow it yet. */
  function canBind(node: DesignNode, path: string, variableId: string): boolean {
    const place = paintOfBinding(path);
    const paint = place && node[place.list][place.index];
    if (paint?.type !== 'SOLID' || node.boundVariables[path] === variableId) return false;
    return isDeepEqual(context.graph.resolveColorVariableForNode(node.id, variableId), paint.color);
  }

  return {
    /** As one step. Answers how many of the fixes had something to do. */
    applyLintFixes(fixes: readonly { readonly nodeId: string; readonly fix: IssueFix }[]): number {
      const { graph } = context;
      const changes = new Map<string, NodeChanges>();
      const frames = new Set<string>();
      const deleted = new Set<string>();

      function take(node: DesignNode, fix: IssueFix): boolean {
        const { id } = node;
        if (fix.kind === 'bind-variable') {
          const binds = canBind(node, fix.path, fix.variableId);
          if (binds) bindVariable(id, fix.path, fix.variableId);
          return binds;
        }
        if (fix.kind === 'set') {
          const news = Object.entries(fix.changes).filter(([field, value]) => Reflect.get(node, field) !== value);
          if (news.length) changes.set(id, { ...changes.get(id), ...Object.fromEntries(news) });
          return news.length > 0;
        }
        const isFrame = fix.kind === 'convert-to-frame';
        const queue = isFrame ? frames : deleted;
        const isMeant = isFrame ? node.type === 'GROUP' : !node.visible;
        if (!isMeant || queue.has(id) || !isFree(node)) return false;
        queue.add(id);
        return true;
      }

      return context.recordStep('Fix design issues', () => {
        const taken = fixes.filter(({ nodeId, fix }) => {
          const node = graph.getNode(nodeId);
          return node && take(node, fix);
        });
        for (const [id, each] of changes) updateNodeWithUndo(id, each);
        for (const id of frames) convertLayerType(id, 'FRAME');
        deleteNodes(deleted);
        return taken.length;
      });
    },
  };
}

const componentTypes: ReadonlySet<string> = new Set(['COMPONENT', 'COMPONENT_SET', 'INSTANCE']);

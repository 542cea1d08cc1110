import { isDeepEqual } from '#basics';
import { boundPaintColors, type DesignNode, type NodeChanges, type Paint, type SceneGraph } from '#design/scene';

/**
 * Which variables a layer follows after somebody has changed it. What was set to another value follows none, which would take it back. A
 * paint takes its variable along when one before it goes.
 */
export function bindingsAfter(graph: SceneGraph, node: DesignNode, changes: NodeChanges): DesignNode['boundVariables'] {
  const shown = boundPaintColors(graph, node);

  function placeAfter(list: 'fills' | 'strokes', index: number): number {
    const [stored, seen] = [node[list][index], shown[list]?.[index]];
    const after: readonly Paint[] = changes[list] ?? [];
    // Where it doesn't show, somebody may have chosen the stored colour now, unless it only came along with other changes.
    const isStored = hasSameColor(stored, after[index]) && (!seen || stored.color === after[index].color);
    if (isStored || hasSameColor(seen, after[index])) return index;
    return after.length < node[list].length
      ? after.findIndex((paint) => [stored, seen].some((each) => isDeepEqual(each, paint)))
      : -1;
  }

  const bindings = Object.entries(node.boundVariables).flatMap(([path, variableId]): [string, string][] => {
    const [field, index] = path.split('/');
    // Who makes one stroke thicker takes all of them from the variable.
    const isOtherWeight = changes.strokes?.some(({ weight }) => weight !== node.strokes[0]?.weight);
    if (field === 'strokeWeight' && node.strokes.length && isOtherWeight) return [];
    if (!(field in changes)) return [[path, variableId]];
    if (index !== undefined && (field === 'fills' || field === 'strokes')) {
      const place = placeAfter(field, Number(index));
      return place < 0 ? [] : [[`${field}/${place}/color`, variableId]];
    }
    const value = Reflect.get(changes, field);
    const followed = [Reflect.get(node, field), graph.resolveVariableForNode(node.id, variableId)];
    return followed.some((each) => isDeepEqual(each, value)) ? [[path, variableId]] : [];
  });
  return Object.fromEntries(bindings);
}

/** A colour that follows a variable takes its transparency from there, too. */
function hasSameColor(a?: Paint, b?: Paint): boolean {
  return a !== undefined && a.opacity === b?.opacity && isDeepEqual(a.color, b.color);
}

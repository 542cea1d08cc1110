import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { hasOwnValue } from './hasOwnValue';

type Bindings = Pick<DesignNode, 'boundVariables' | 'variableBindingScales'>;

/**
 * The variables that a layer really follows. In an instance it can have a value of its own beside its component's variable, and would lose
 * that value once it stands alone.
 */
export function countingBindings(graph: NodeGraph, node: DesignNode): Bindings {
  const { boundVariables, variableBindingScales } = node;
  const overruled = overrulable.filter((field) => field in boundVariables && hasOwnValue(graph, node, field));
  if (!overruled.length) return { boundVariables, variableBindingScales };
  const counts = ([field]: [string, unknown]) => !overruled.some((each) => each === field);
  return {
    boundVariables: Object.fromEntries(Object.entries(boundVariables).filter(counts)),
    variableBindingScales: Object.fromEntries(Object.entries(variableBindingScales).filter(counts)),
  };
}

/** For all else the variable counts, whatever the instance says. */
const overrulable = ['text', 'visible', 'width', 'height'];

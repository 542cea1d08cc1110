import type { DesignNode } from '#design/scene';

/** What a file says of something, before it is packed. */
export interface Weight {
  readonly bytes: number;
  readonly values: number;
}

/** What a file says of a layer at least: all that can grow without end, and little for the rest. */
export function layerWeight(node: DesignNode): Weight {
  const { text, styleRuns, fills, strokes, effects } = node;
  const lines = text ? text.split('\n').length : 0;
  // The style of each letter is a value of its own.
  const styled = styleRuns.length ? text.length : 0;
  const looks = [...fills, ...strokes, ...effects].reduce((sum, look) => sum + valuesIn(look), 0);
  return {
    bytes: 200 + outlineBytes(node) + text.length + 12 * lines + styled + 3 * looks,
    values: 50 + 7 * lines + styled + looks,
  };
}

/** A layer of an instance has its outline from the component, however it is painted there. */
function outlineBytes({ componentId, vectorNetwork, fillGeometry, strokeGeometry }: DesignNode): number {
  if (componentId !== null) return 0;
  const network = vectorNetwork ? 12 * vectorNetwork.vertices.length + 32 * vectorNetwork.segments.length : 0;
  return [...fillGeometry, ...strokeGeometry].reduce((sum, { commandsBlob }) => sum + commandsBlob.length, network);
}

export function sumOfWeights(weights: readonly Weight[]): Weight {
  const sum = (field: keyof Weight) => weights.reduce((all, weight) => all + weight[field], 0);
  return { bytes: sum('bytes'), values: sum('values') };
}

/** What lies in a field never changes in place, so everything is counted once. */
function valuesIn(value: unknown): number {
  if (typeof value !== 'object' || value === null) return 1;
  let count = counts.get(value);
  if (count === undefined) {
    count = Object.values(value).reduce((sum: number, part) => sum + valuesIn(part), 1);
    counts.set(value, count);
  }
  return count;
}

const counts = new WeakMap<object, number>();

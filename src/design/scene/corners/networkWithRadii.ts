import type { VectorNetwork } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';

/** The network of a vector with the corner radius of each vertex, which has the layer's where it has none of its own. The same one each time. */
export function networkWithRadii({
  vectorNetwork,
  cornerRadius,
}: Pick<DesignNode, 'vectorNetwork' | 'cornerRadius'>): VectorNetwork | null {
  if (!vectorNetwork || !(cornerRadius > 0)) return vectorNetwork;
  const known = rounded.get(vectorNetwork);
  if (known?.cornerRadius === cornerRadius) return known.network;
  const network = { ...vectorNetwork, vertices: vectorNetwork.vertices.map((vertex) => ({ cornerRadius, ...vertex })) };
  rounded.set(vectorNetwork, { cornerRadius, network });
  return network;
}

const rounded = new WeakMap<VectorNetwork, { readonly cornerRadius: number; readonly network: VectorNetwork }>();

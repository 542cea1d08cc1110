/*
 * Reads a node's corner radii and works out the changes that set one radius for all corners.
 * Boxes, polygons and stars keep radii on the node itself, a vector on the vertices of its
 * network. Setting leaves the node untouched and returns fields to apply together, since a
 * vector's outline is rebuilt from the new vertices.
 */
import { clamp } from '#basics';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { networkWithRadii } from './networkWithRadii';
import { roundedVectorFillGeometry } from './roundedVectors';

export function supportsCornerRadius({ type, vectorNetwork }: DesignNode): boolean {
  return type === 'VECTOR' ? Boolean(vectorNetwork?.segments.length) : roundableTypes.has(type);
}

const roundableTypes: ReadonlySet<DesignNodeType> = new Set([
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
  'FRAME',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
  'POLYGON',
  'STAR',
]);

export function hasCornerRadius(node: DesignNode): boolean {
  return cornerRadii(node).some((radius) => radius > 0);
}

/** The radii of a box from the top left clockwise. */
export function cornerRadii(node: DesignNode): [number, number, number, number] {
  const { cornerRadius, independentCorners } = node;
  if (!independentCorners) return [cornerRadius, cornerRadius, cornerRadius, cornerRadius];
  return [node.topLeftRadius, node.topRightRadius, node.bottomRightRadius, node.bottomLeftRadius];
}

/** null when the vertices of a vector differ. */
export function getUniformCornerRadius(node: DesignNode): number | null {
  const network = networkWithRadii(node);
  if (node.type !== 'VECTOR' || !network?.vertices.length) return node.cornerRadius;
  // A vertex without a radius counts as 0, so radii of 0 and none at all are still uniform.
  const radii = new Set(network.vertices.map((vertex) => vertex.cornerRadius ?? 0));
  return radii.size === 1 ? [...radii][0] : null;
}

/** What gives all corners of the node this radius. */
export function setUniformCornerRadius(node: DesignNode, radius: number): NodeChanges {
  if (!supportsCornerRadius(node)) return {};
  // NaN and infinity become 0, not the limit: 250,000 gives 100,000, and -5 gives 0.
  const cornerRadius = Number.isFinite(radius) ? clamp(radius, 0, largestRadius) : 0;
  const { type, vectorNetwork, fillGeometry } = node;
  if (type !== 'VECTOR' || !vectorNetwork) return { cornerRadius, independentCorners: false };
  // Copied rather than changed in place, because networkWithRadii remembers its results by network
  // object.
  const network = { ...vectorNetwork, vertices: vectorNetwork.vertices.map((vertex) => ({ ...vertex, cornerRadius })) };
  return {
    cornerRadius: 0,
    independentCorners: false,
    vectorNetwork: network,
    fillGeometry: roundedVectorFillGeometry(network, fillGeometry, true),
    strokeGeometry: [],
  };
}

const largestRadius = 100_000;

import { cornerRadii, type DesignNode } from '#design/scene';

/** Left, top, right and bottom. */
export type Box = [number, number, number, number];

/** The node's box in its own coordinates, grown by `spread` on every side. */
export function boxOf({ width, height }: DesignNode, spread = 0): Box {
  return [-spread, -spread, width + spread, height + spread];
}

/** The grown box with its radii, along x and y for each corner, as the drawing library takes it. */
export function makeRRect(node: DesignNode, spread = 0): number[] {
  const radii = cornerRadii(node).map((radius) => Math.max(0, radius + spread));
  return [...boxOf(node, spread), ...radii.flatMap((radius) => [radius, radius])];
}

/** A box whose corners all have one radius, as the drawing library takes it. */
export function roundBox(box: Readonly<Box>, radius: number): number[] {
  return [...box, ...Array<number>(8).fill(radius)];
}

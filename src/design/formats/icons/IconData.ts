import type { VectorNetwork } from '#design/scene';

/** An icon as its collection has it: what stands in its `svg` element, and its size. */
export interface IconMarkup {
  readonly body: string;
  readonly width?: number;
  readonly height?: number;
}

/** An icon's picture in a square of `width`. */
export interface IconData {
  readonly prefix: string;
  /** Without the collection. */
  readonly name: string;
  readonly width: number;
  readonly height: number;
  readonly paths: readonly IconVectorPath[];
}

/** Colours are as written, and "currentColor" takes the icon's. Null is none. */
export interface IconVectorPath {
  readonly vectorNetwork: VectorNetwork;
  readonly fill: string | null;
  readonly stroke: string | null;
  readonly strokeWidth: number;
  /** In the words of SVG; so is the join. */
  readonly strokeCap: string;
  readonly strokeJoin: string;
}

/** The collection and the name of "mdi:home"; null for what is no icon's name. */
export function parseIconName(fullName: string): { prefix: string; name: string } | null {
  const colon = fullName.indexOf(':');
  const isName = colon > 0 && colon < fullName.length - 1;
  return isName ? { prefix: fullName.slice(0, colon), name: fullName.slice(colon + 1) } : null;
}

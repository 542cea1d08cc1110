import type { DesignNodeType } from '#design/scene';

/** Layers whose own shape reaches to all sides of their box, unless it is an arc. */
export const boxNodeTypes: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
  'SECTION',
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
  'ELLIPSE',
] as const);

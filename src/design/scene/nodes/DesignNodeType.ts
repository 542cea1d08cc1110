export const designNodeTypes = [
  'CANVAS',
  'FRAME',
  'GROUP',
  'SECTION',
  'RECTANGLE',
  'ROUNDED_RECTANGLE',
  'ELLIPSE',
  'LINE',
  'STAR',
  'POLYGON',
  'VECTOR',
  'BOOLEAN_OPERATION',
  'TEXT',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
  'CONNECTOR',
  'SHAPE_WITH_TEXT',
] as const;

/** "CANVAS" is a page. */
export type DesignNodeType = (typeof designNodeTypes)[number];

/** The types that can hold children. */
export const CONTAINER_NODE_TYPES: ReadonlySet<DesignNodeType> = new Set([
  'CANVAS',
  'FRAME',
  'GROUP',
  'BOOLEAN_OPERATION',
  'SECTION',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
]);

/** The containers that can hide what lies outside their box. */
export const CLIPPING_NODE_TYPES: ReadonlySet<DesignNodeType> = new Set([
  'FRAME',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
]);

/** The containers whose box follows their children. */
export const GROUP_NODE_TYPES: ReadonlySet<DesignNodeType> = new Set(['GROUP', 'BOOLEAN_OPERATION']);

/** Whether it can have an auto layout: a group would be a frame with one, and a text holds nothing to lay out. */
export function canLayOut({ type }: { readonly type: DesignNodeType }): boolean {
  return CONTAINER_NODE_TYPES.has(type) && !GROUP_NODE_TYPES.has(type);
}

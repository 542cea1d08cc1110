import type { DesignNode, GridLayoutEntry } from '#design/scene';

/** How a grid is laid out, and which of its cells a child takes; null for a node that has neither. */
export function gridLayoutOf(node: DesignNode): GridLayoutEntry | null {
  const { layoutMode, gridTemplateColumns, gridTemplateRows, gridColumnGap, gridRowGap, gridPosition } = node;
  if (layoutMode !== 'GRID' && !gridPosition) return null;
  return {
    ...(layoutMode === 'GRID' && {
      grid: {
        columns: [...gridTemplateColumns],
        rows: [...gridTemplateRows],
        columnGap: gridColumnGap,
        rowGap: gridRowGap,
      },
    }),
    ...(gridPosition && { position: gridPosition }),
  };
}

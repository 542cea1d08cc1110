/*
 * Works out the fields to write when a frame gets another layout mode, without writing any. A grid
 * gets tracks and sizes that suit its children; a first row or column starts out hugging, without
 * gaps or padding.
 */
import type { DesignNode, GridTrack, NodeChanges } from '#design/scene';

/** What a frame with these children needs for another auto layout. */
export function layoutModeChanges(
  node: DesignNode,
  children: readonly DesignNode[],
  layoutMode: DesignNode['layoutMode'],
): NodeChanges {
  if (layoutMode === 'GRID') return { layoutMode, ...gridDefaults(node, children) };
  // From a row to a column, gaps, padding and sizing stay as they are.
  if (layoutMode === 'NONE' || node.layoutMode !== 'NONE') return { layoutMode };
  return {
    layoutMode,
    ...noPadding,
    itemSpacing: 0,
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
    primaryAxisAlign: 'MIN',
    counterAxisAlign: 'MIN',
  };
}

const noPadding = { paddingTop: 0, paddingRight: 0, paddingBottom: 0, paddingLeft: 0 };

function gridDefaults(node: DesignNode, children: readonly DesignNode[]): NodeChanges {
  // Five children get 3 columns and 2 rows; none still get 2 columns and 1 row.
  const columns = Math.max(2, Math.ceil(Math.sqrt(children.length)));
  const rows = Math.max(1, Math.ceil(children.length / columns));
  // A hugging frame gets cells as large as its largest child, at least 100: three columns with a
  // widest child of 140 make 420.
  const hugged = node.primaryAxisSizing === 'HUG' || node.counterAxisSizing === 'HUG';
  return {
    gridTemplateColumns: tracks(columns),
    gridTemplateRows: tracks(rows),
    gridColumnGap: 0,
    gridRowGap: 0,
    primaryAxisSizing: 'FIXED',
    counterAxisSizing: 'FIXED',
    ...noPadding,
    ...(hugged && {
      width: columns * Math.max(100, ...children.map(({ width }) => width)),
      height: rows * Math.max(100, ...children.map(({ height }) => height)),
    }),
  };
}

function tracks(count: number): GridTrack[] {
  return Array.from({ length: count }, () => ({ sizing: 'FR', value: 1 }));
}

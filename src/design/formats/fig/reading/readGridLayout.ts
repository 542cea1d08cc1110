import { type DesignNode, NodeMetadataKeys } from '#design/scene';
import type { FieldOfPart } from '../fields/figFields';
import type * as Fig from '../schema/FigRecords';
import { readRecordMetadata } from './readRecordMetadata';

type GridFields = Pick<DesignNode, 'layoutMode' | FieldOfPart<'grid'>>;

/** A grid that the studio itself has saved, and the cells of a child. Other programs' grids are only kept for the file. */
export function readGridLayout(
  record: Fig.NodeChange,
  _blobs: readonly Uint8Array[],
  node: DesignNode,
): GridFields | undefined {
  const said = readRecordMetadata(record, NodeMetadataKeys.gridLayout);
  if (!said) return undefined;
  const { grid, position: gridPosition = null } = said;
  if (!grid || (record.stackMode ?? 'NONE') !== 'NONE') {
    const { layoutMode, gridTemplateColumns, gridTemplateRows, gridColumnGap, gridRowGap } = node;
    return { layoutMode, gridTemplateColumns, gridTemplateRows, gridColumnGap, gridRowGap, gridPosition };
  }
  return {
    layoutMode: 'GRID',
    gridTemplateColumns: grid.columns,
    gridTemplateRows: grid.rows,
    gridColumnGap: grid.columnGap,
    gridRowGap: grid.rowGap,
    gridPosition,
  };
}

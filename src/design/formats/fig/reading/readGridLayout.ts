import { type DesignNode, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../schema/FigRecords';
import { readRecordMetadata } from './readRecordMetadata';

/** A grid that the studio itself has saved, and the cells of a child. Other programs' grids are only kept for the file. */
export function readGridLayout(record: Fig.NodeChange): Partial<DesignNode> {
  const { grid, position } = readRecordMetadata(record, NodeMetadataKeys.gridLayout) ?? {};
  return {
    ...(grid &&
      (record.stackMode ?? 'NONE') === 'NONE' && {
        layoutMode: 'GRID',
        gridTemplateColumns: grid.columns,
        gridTemplateRows: grid.rows,
        gridColumnGap: grid.columnGap,
        gridRowGap: grid.rowGap,
      }),
    ...(position && { gridPosition: position }),
  };
}

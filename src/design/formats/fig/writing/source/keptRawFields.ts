import { type DesignNode, type FigSource, isTranslationOnly, type NodeField, TRANSFORM_FIELDS } from '#design/scene';
import type { RecordField } from '../../fields/FigFieldRow';
import { figFieldRows } from '../../fields/figFields';
import type * as Fig from '../../schema/FigRecords';
import { isForSlot } from './isForSlot';

/** What of a record no longer holds once a field of its node was edited. All else goes back to the file as it came. */
export const SCENE_TO_FIG_FIELDS: { readonly [Field in NodeField]?: readonly RecordField[] } = Object.fromEntries(
  figFieldRows.flatMap(([field, { stale }]) => (stale.length ? [[field, stale]] : [])),
);

export function staleFigFields(editedFields: readonly string[]): ReadonlySet<string> {
  const table: Readonly<Record<string, readonly RecordField[] | undefined>> = SCENE_TO_FIG_FIELDS;
  return new Set(editedFields.flatMap((field) => table[field] ?? []));
}

/** What a node keeps of its record, as far as it still holds. */
export function keptRawFields({
  source: { editedFields, fig },
}: Pick<DesignNode, 'source'>): FigSource['rawNodeFields'] {
  const stale = new Set<string>(staleFigFields(editedFields));
  const { componentPropAssignments } = fig.rawNodeFields as Fig.NodeChange; // kept as it was read
  if (componentPropAssignments?.some(isForSlot)) stale.add('componentPropAssignments');
  if (!stale.size) return fig.rawNodeFields;
  return Object.fromEntries(Object.entries(fig.rawNodeFields).filter(([field]) => !stale.has(field)));
}

export function keptRawField(
  { source: { editedFields, fig } }: Pick<DesignNode, 'source'>,
  field: RecordField,
): unknown {
  return staleFigFields(editedFields).has(field) ? undefined : fig.rawNodeFields[field];
}

/** A node's record with only that of it which still holds. */
export function figSourceForWrite(node: Pick<DesignNode, 'source'>): FigSource {
  const { editedFields, fig } = node.source;
  const isEdited = (...fields: readonly string[]) => editedFields.some((field) => fields.includes(field));
  const isResized = isEdited('width', 'height');
  const { rawTransform } = fig;
  // What is turned or mirrored has its corner elsewhere at another size.
  const isMoved = isEdited(...TRANSFORM_FIELDS) || (isResized && !isUpright(rawTransform));
  return {
    ...fig,
    rawNodeFields: keptRawFields(node),
    rawSize: isResized ? null : fig.rawSize,
    rawTransform: isMoved ? null : rawTransform,
  };
}

function isUpright(transform: FigSource['rawTransform']): boolean {
  if (!transform) return true;
  const { m00, m01, m02, m10, m11, m12 } = transform;
  return isTranslationOnly([m00, m01, m02, m10, m11, m12, 0, 0, 1]);
}

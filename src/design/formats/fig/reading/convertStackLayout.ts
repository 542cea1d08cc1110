/*
 * Reads a record's auto layout and, apart from it, its size limits into the fields of a node.
 * Values that are missing or unknown end in defaults, so both results can be assigned to a node as
 * they are. The layout is settled first, because direction and sizing decide whether the file's
 * own box is worth keeping as `derivedLayout`. That box is added only for a frame that hugs its
 * content along some axis and has a paint that isn't hidden.
 */
import { type DesignNode, NodeMetadataKeys, type Point } from '#design/scene';
import type { FieldOfPart } from '../fields/figFields';
import type * as Fig from '../schema/FigRecords';
import { figTransformToPlacement } from './figTransformToPlacement';
import { readRecordMetadata } from './readRecordMetadata';

type StackFields = Pick<DesignNode, FieldOfPart<'stack'>> & Partial<Pick<DesignNode, 'derivedLayout'>>;

/** A frame's auto layout. Grids are kept for the file and read as no layout. */
export function convertStackLayout(record: Fig.NodeChange): StackFields {
  const layoutMode = oneOf(record.stackMode, ['HORIZONTAL', 'VERTICAL']) ?? 'NONE';
  const padding = record.stackPadding ?? 0;
  const isFilling = Boolean(record.stackChildPrimaryGrow) || record.stackChildAlignSelf === 'STRETCH';
  // Only a layer that fills its parent is asked for the sizes noted in its metadata. If these name
  // 'primary', that axis hugs even where `stackPrimarySizing` says something else. For other
  // layers the record's own sizing counts.
  const hugged = isFilling ? (readRecordMetadata(record, NodeMetadataKeys.huggedSizes) ?? []) : [];
  // Each side falls back to the common padding: with `stackPadding` 8 and `stackVerticalPadding`
  // 16 the top gets 16 and the other three sides 8. For `counterAxisAlign`, MIN isn't among the
  // names looked for, so a record that says MIN still becomes STRETCH when its metadata says that
  // it stretches its children.
  const fields: StackFields = {
    layoutMode,
    itemSpacing: record.stackSpacing ?? 0,
    paddingTop: record.stackVerticalPadding ?? padding,
    paddingRight: record.stackPaddingRight ?? padding,
    paddingBottom: record.stackPaddingBottom ?? padding,
    paddingLeft: record.stackHorizontalPadding ?? padding,
    primaryAxisSizing: hugged.includes('primary')
      ? 'HUG'
      : readSizing(record.stackPrimarySizing, layoutMode === 'NONE' ? 'FIXED' : 'HUG'),
    counterAxisSizing: hugged.includes('counter') ? 'HUG' : readSizing(record.stackCounterSizing, 'FIXED'),
    primaryAxisAlign: readJustify(record.stackPrimaryAlignItems ?? record.stackJustify),
    counterAxisAlign:
      oneOf(record.stackCounterAlignItems ?? record.stackCounterAlign, ['CENTER', 'MAX', 'STRETCH', 'BASELINE']) ??
      (readRecordMetadata(record, NodeMetadataKeys.stretchesChildren) ? 'STRETCH' : 'MIN'),
    layoutWrap: oneOf(record.stackWrap, ['WRAP']) ?? 'NO_WRAP',
    // No number: as much as along the rows.
    counterAxisSpacing:
      (Number.isNaN(record.stackCounterSpacing) ? record.stackSpacing : record.stackCounterSpacing) ?? 0,
    layoutPositioning: oneOf(record.stackPositioning, ['ABSOLUTE']) ?? 'AUTO',
    layoutGrow: record.stackChildPrimaryGrow ?? 0,
    layoutAlignSelf: oneOf(record.stackChildAlignSelf, ['MIN', 'CENTER', 'MAX', 'STRETCH', 'BASELINE']) ?? 'AUTO',
    counterAxisAlignContent: oneOf(record.stackCounterAlignContent, ['SPACE_BETWEEN']) ?? 'AUTO',
    itemReverseZIndex: record.stackReverseZIndex ?? false,
    strokesIncludedInLayout: record.bordersTakeSpace ?? false,
  };
  const derivedLayout = readHugBox(record, fields);
  // The key is left out when there is no box, since an undefined value would be assigned over what
  // the node has.
  return { ...fields, ...(derivedLayout && { derivedLayout }) };
}

/** Names that only a newer program knows count as the default. */
function oneOf<Name extends string>(value: string | undefined, names: readonly Name[]): Name | undefined {
  // The match is taken from `names`, which narrows its type without a cast. Undefined lets each
  // caller add its own default with `??`.
  return names.find((name) => name === value);
}

function readSizing(value: Fig.StackSize | undefined, fallback: 'HUG' | 'FIXED'): 'HUG' | 'FIXED' {
  // Only a missing value takes the fallback. A name that isn't known reads as FIXED, even where
  // the fallback is HUG.
  if (value === undefined) return fallback;
  return value === 'RESIZE_TO_FIT' || value === 'RESIZE_TO_FIT_WITH_IMPLICIT_SIZE' ? 'HUG' : 'FIXED';
}

function readJustify(value: string | undefined): DesignNode['primaryAxisAlign'] {
  if (value === 'SPACE_EVENLY') return 'SPACE_BETWEEN';
  return oneOf(value, ['CENTER', 'MAX', 'SPACE_BETWEEN']) ?? 'MIN';
}

/** The file's own box of a frame that hugs its content, for as long as nothing moves it. Without visible paint nobody would see it. */
function readHugBox(
  record: Fig.NodeChange,
  {
    layoutMode,
    primaryAxisSizing,
    counterAxisSizing,
  }: Pick<StackFields, 'layoutMode' | 'primaryAxisSizing' | 'counterAxisSizing'>,
) {
  const hugs = layoutMode !== 'NONE' && (primaryAxisSizing === 'HUG' || counterAxisSizing === 'HUG');
  const { fillPaints = [], strokePaints = [] } = record;
  // A paint that doesn't say whether it is visible counts as visible; only an explicit false hides
  // it.
  if (!hugs || ![...fillPaints, ...strokePaints].some(({ visible }) => visible !== false)) return undefined;
  const { x, y, width, height } = figTransformToPlacement(record, 'FRAME');
  return { x, y, width, height };
}

export function readSizeLimits({
  minSize,
  maxSize,
  targetAspectRatio,
}: Fig.NodeChange): Pick<DesignNode, FieldOfPart<'limits'>> {
  // A least size of 0 limits nothing and becomes null, whereas a greatest size of 0 is a real
  // limit and is kept below. Negative, infinite and NaN values become null in both.
  const least = (value: number | undefined) =>
    value !== undefined && Number.isFinite(value) && value > 0 ? value : null;
  const most = (value: number | undefined) =>
    value !== undefined && Number.isFinite(value) && value >= 0 ? value : null;
  const ratio: Point | undefined = targetAspectRatio?.value;
  return {
    minWidth: least(minSize?.value?.x),
    minHeight: least(minSize?.value?.y),
    maxWidth: most(maxSize?.value?.x),
    maxHeight: most(maxSize?.value?.y),
    targetAspectRatio:
      // An instance says 0 where its component has proportions to keep.
      ratio && Number.isFinite(ratio.x) && Number.isFinite(ratio.y) && (ratio.x || ratio.y)
        ? { x: ratio.x, y: ratio.y }
        : null,
  };
}

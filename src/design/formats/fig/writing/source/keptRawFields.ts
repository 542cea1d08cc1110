import { type DesignNode, type FigSource, isTranslationOnly, type NodeField, TRANSFORM_FIELDS } from '#design/scene';
import type { NodeChange } from '../../schema/FigRecords';

type FigField = keyof NodeChange;

const textLayout: readonly FigField[] = [
  'textData',
  'derivedTextData',
  'textUserLayoutVersion',
  'textExplicitLayoutVersion',
  'hyperlink',
] as const;
const strokeShape: readonly FigField[] = ['strokeGeometry', 'vectorData'];
const borderWeights: readonly FigField[] = [
  'borderTopWeight',
  'borderRightWeight',
  'borderBottomWeight',
  'borderLeftWeight',
] as const;
const independence: FigField = 'rectangleCornerRadiiIndependent';

/** What of a record no longer holds once a field of its node was edited. All else goes back to the file as it came. */
export const SCENE_TO_FIG_FIELDS: { readonly [Field in NodeField]?: readonly FigField[] } = {
  fillStyleId: ['styleIdForFill'],
  strokeStyleId: ['styleIdForStrokeFill'],
  textStyleId: ['styleIdForText'],
  effectStyleId: ['styleIdForEffect'],
  gridStyleId: ['styleIdForGrid'],
  fills: ['fillPaints', 'backgroundPaints', 'backgroundColor'],
  strokes: ['strokePaints'],
  effects: ['effects'],
  blendMode: ['blendMode'],
  layoutGrids: ['layoutGrids'],
  guides: ['guides'],
  exportSettings: ['exportSettings'],
  cornerRadius: ['cornerRadius'],
  independentCorners: [independence],
  topLeftRadius: ['rectangleTopLeftCornerRadius', independence],
  topRightRadius: ['rectangleTopRightCornerRadius', independence],
  bottomLeftRadius: ['rectangleBottomLeftCornerRadius', independence],
  bottomRightRadius: ['rectangleBottomRightCornerRadius', independence],
  cornerSmoothing: ['cornerSmoothing'],
  borderTopWeight: ['borderTopWeight', ...strokeShape],
  borderRightWeight: ['borderRightWeight', ...strokeShape],
  borderBottomWeight: ['borderBottomWeight', ...strokeShape],
  borderLeftWeight: ['borderLeftWeight', ...strokeShape],
  independentStrokeWeights: ['borderStrokeWeightsIndependent', ...borderWeights, ...strokeShape],
  strokeWeight: ['strokeWeight', ...strokeShape],
  strokeAlign: ['strokeAlign', ...strokeShape],
  strokeJoin: ['strokeJoin', ...strokeShape],
  strokeMiterLimit: ['miterLimit', ...strokeShape],
  strokeCap: strokeShape,
  dashPattern: strokeShape,
  text: textLayout,
  styleRuns: textLayout,
  // Those can be parts of it in the file.
  fontSize: ['fontSize', 'lineHeight', 'letterSpacing', 'textTracking', ...textLayout],
  fontFamily: ['fontName', 'fontVersion', ...textLayout],
  fontWeight: ['semanticWeight', ...textLayout],
  italic: ['semanticItalic', ...textLayout],
  textAlignHorizontal: ['textAlignHorizontal', ...textLayout],
  textAlignVertical: ['textAlignVertical', ...textLayout],
  lineHeight: ['lineHeight', ...textLayout],
  letterSpacing: ['letterSpacing', 'textTracking', ...textLayout],
  textAutoResize: ['textAutoResize', ...textLayout],
  textDecorationStyle: ['textDecorationStyle', ...textLayout],
  textDecorationThickness: ['textDecorationThickness', ...textLayout],
  textDecorationFills: ['textDecorationFillPaints', ...textLayout],
  textUnderlineOffset: ['textUnderlineOffset', ...textLayout],
  leadingTrim: ['leadingTrim', ...textLayout],
  maxLines: ['maxLines', ...textLayout],
  textParagraphs: textLayout,
  listSpacing: ['listSpacing', ...textLayout],
  paragraphSpacing: ['paragraphSpacing', ...textLayout],
  paragraphIndent: ['paragraphIndent', ...textLayout],
  hangingList: ['hangingList', ...textLayout],
  fontVariations: ['fontVariations', ...textLayout],
  fontFeatures: [
    'fontVariantCommonLigatures',
    'fontVariantContextualLigatures',
    'toggledOnOTFeatures',
    'toggledOffOTFeatures',
    ...textLayout,
  ] as const,
  minWidth: ['minSize'],
  minHeight: ['minSize'],
  maxWidth: ['maxSize'],
  maxHeight: ['maxSize'],
  vectorNetwork: ['vectorData', 'fillGeometry', 'strokeGeometry'],
  fillGeometry: ['fillGeometry', 'vectorData'],
  strokeGeometry: strokeShape,
  horizontalConstraint: ['horizontalConstraint'],
  verticalConstraint: ['verticalConstraint'],
  counterAxisAlignContent: ['stackCounterAlignContent'],
  handleMirroring: ['handleMirroring'],
  type: ['frameMaskDisabled'],
  clipsContent: ['frameMaskDisabled'],
  isMask: ['mask'],
  maskType: ['maskType'],
  maskIsOutline: ['maskIsOutline'],
  componentPropertyDefinitions: ['componentPropDefs'],
  componentPropertyReferences: ['componentPropRefs'],
  componentPropertyAssignments: ['componentPropAssignments'],
  variantPropSpecs: ['variantPropSpecs'],
  componentPropertyValues: ['variantPropSpecs'],
};

export function staleFigFields(editedFields: readonly string[]): ReadonlySet<string> {
  const table: Readonly<Record<string, readonly FigField[] | undefined>> = SCENE_TO_FIG_FIELDS;
  return new Set(editedFields.flatMap((field) => table[field] ?? []));
}

/** What a node keeps of its record, as far as it still holds. */
export function keptRawFields({
  source: { editedFields, fig },
}: Pick<DesignNode, 'source'>): FigSource['rawNodeFields'] {
  const stale = staleFigFields(editedFields);
  if (!stale.size) return fig.rawNodeFields;
  return Object.fromEntries(Object.entries(fig.rawNodeFields).filter(([field]) => !stale.has(field)));
}

export function keptRawField({ source: { editedFields, fig } }: Pick<DesignNode, 'source'>, field: FigField): unknown {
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

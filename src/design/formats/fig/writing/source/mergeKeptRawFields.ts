import type { DesignNode } from '#design/scene';
import { drawnShape } from '../../fields/FigFieldRow';
import { isDrawnInParts } from '../../reading/drawnParts';
import { fillPaintsOf } from '../../reading/frameBackgrounds';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { paintColorBinding, safeColor } from '../look/figPaints';
import { writePlacement } from '../look/writePlacement';
import { isPathText } from '../look/writtenNodeTypes';
import { remapEffectColorAliases } from '../variables/nodeVariables';
import { encodeKeptRawValue } from './encodeKeptRawValue';
import { isShapeStale } from './isShapeStale';
import { keptFontFields } from './keptFontFields';
import { keptRawFields } from './keptRawFields';

/** Worked out anew with every save. */
const neverKept: ReadonlySet<string> = new Set([
  'pageType',
  'derivedSymbolData',
  'derivedSymbolDataLayoutVersion',
  'minSize',
  'maxSize',
  'variableConsumptionMap',
  'parameterConsumptionMap',
]);

/** Completes a record with what the node has kept of the one that it came from. */
export function mergeKeptRawFields(context: FigWriteContext, node: DesignNode, record: Fig.NodeChange): Fig.NodeChange {
  const left = leftOut(node);
  const isKept = (field: string) =>
    !neverKept.has(field) && !left.has(field) && !(context.isLean && field === 'derivedTextData');
  // The curve below a text outlasts all that is done to its letters.
  const curve = isPathText(node) ? pickFields(node.source.fig.rawNodeFields, ['vectorData']) : {};
  const entries = Object.entries({ ...keptRawFields(node), ...curve }).filter(([field]) => isKept(field));
  const kept = encodeKeptRawValue(context, Object.fromEntries(entries)) as Fig.NodeChange; // kept as it was read
  if (node.source.id === null) return { ...kept, ...record };
  const {
    derivedTextData: _setAnew,
    textUserLayoutVersion: _version,
    textExplicitLayoutVersion: _explicitVersion,
    ...withoutLayout
  } = record;
  // Nobody edited what the letters' places follow from, nor do properties or variables say another text. So the file's own layout holds, or that it
  // has none.
  const isTextKept =
    kept.textData !== undefined && (kept.textData.characters ?? '') === node.text && !left.has('derivedTextData');
  const merged = {
    ...kept,
    ...(isTextKept ? withoutLayout : record),
    ...keptAsTheyWere(context, node, kept, isTextKept),
  };
  // What the background of an old frame says needn't be said twice, unless the frame follows a style or a variable.
  const isBackground = !kept.fillPaints && fillPaintsOf(kept) !== undefined;
  if (isBackground && !node.fillStyleId && !node.boundVariables['fills/0/color']) delete merged.fillPaints;
  return merged;
}

/** What the file knows better than the studio, as long as nobody edited it. */
function keptAsTheyWere(
  context: FigWriteContext,
  node: DesignNode,
  kept: Fig.NodeChange,
  isTextKept: boolean,
): Fig.NodeChange {
  const { type, fillPaints, strokePaints, effects, textData, derivedTextData, textDecorationFillPaints } = kept;
  return {
    // Once it was edited, the outline that the file has drawn of something else is a vector.
    ...(type && (node.type !== 'VECTOR' || isDrawnInParts(kept)) && { type }),
    ...pickFields(kept, unseenFields),
    ...(fillPaints && { fillPaints: rebind(context, node, 'fills', fillPaints) }),
    ...(strokePaints && { strokePaints: rebind(context, node, 'strokes', strokePaints) }),
    ...(effects && { effects: [...remapEffectColorAliases(context, effects)] }),
    ...(isTextKept && textData && { textData }),
    ...keptFontFields(node),
    ...(derivedTextData && { derivedTextData }),
    ...(textDecorationFillPaints && { textDecorationFillPaints }),
  };
}

/** The studio writes the usual value, for it shows no difference. */
const unseenFields = ['frameMaskDisabled', 'emojiImageSet', 'textBidiVersion'] as const;

function rebind(
  context: FigWriteContext,
  node: DesignNode,
  list: 'fills' | 'strokes',
  paints: readonly Fig.Paint[],
): Fig.Paint[] {
  return paints.map((paint, k) => {
    const path = `${list}/${k}/color`;
    const own = node.boundVariables[path] ? node[list][k] : undefined;
    return paintColorBinding(
      context,
      node,
      own ? { ...paint, color: safeColor(own.color), opacity: own.opacity } : paint,
      path,
    );
  });
}

/** Edits that leave a text's own data as it was, but move its letters. */
const letterFields = ['textCase', 'textDirection', 'textTruncation', 'width', 'height'];

function leftOut(node: DesignNode): ReadonlySet<string> {
  const { source, textPathBox, strokeGeometry, strokes, variableModes } = node;
  const isEdited = (...fields: readonly string[]) => source.editedFields.some((field) => fields.includes(field));
  const left = new Set<string>();
  if (isEdited(...letterFields)) left.add('derivedTextData');
  if (Object.keys(variableModes).length) left.add('variableModeBySetMap');
  // A grid that has become another layout.
  if (isEdited('layoutMode')) for (const field of gridFields) left.add(field);
  if (isShapeStale(node)) for (const field of drawnShape) left.add(field);
  const hasOwnStrokes = textPathBox !== null && !strokeGeometry.length && strokes.length > 0;
  if (isPathText(node) && (hasOwnStrokes || writePlacement(node).size !== source.fig.rawSize))
    for (const field of ['strokeGeometry', 'derivedTextData']) left.add(field);
  return left;
}

const gridFields = ['gridRows', 'gridColumns', 'gridColumnsSizing', 'gridRowsSizing'];

/*
 * Converts the design's fills and strokes into paint records and settles which variable each
 * paint's colour follows. A paint is first written from the modelled fields alone, then gets back
 * from withUnseenParts what the file said beyond them, and last has its colour binding checked.
 * That order matters, since an earlier colorVar can only come back in the second step and the
 * third decides whether it stays.
 */
import type { Color, DesignNode, Paint } from '#design/scene';
import { guidToString, parseGuid } from '../../identifiers/figGuid';
import { hexToBytes } from '../../images/hexToBytes';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { variableAliasReference } from '../variables/bindingRecords';
import { withUnseenParts } from './unseenParts';

export function safeColor({ r, g, b, a = 1 }: Omit<Color, 'a'> & { readonly a?: number }): Fig.Color {
  return { r, g, b, a };
}

export function fillToKiwiPaint(paint: Paint): Fig.Paint {
  const { type, color, opacity, visible, blendMode = 'NORMAL', gradientStops, imageHash, imageScaleMode } = paint;
  // An image transform wins over a gradient transform, as the record has a single field for both.
  const transform = paint.imageTransform ?? paint.gradientTransform;
  return {
    type,
    color: safeColor(color),
    opacity,
    visible,
    blendMode,
    ...(gradientStops && {
      stops: gradientStops.map(({ color, position }) => ({ color: safeColor(color), position })),
    }),
    ...(transform && { transform }),
    ...(imageHash && { image: { hash: hexToBytes(imageHash) } }),
    ...(imageScaleMode && { imageScaleMode }),
    ...patternToFig(paint),
  };
}

/**
 * Absent settings are left out, so that they can't hide anything. Density is compared with
 * undefined and so is written even at 0, whereas a scale of 0 is dropped.
 */
function patternToFig(paint: Paint): Fig.Paint {
  const { sourceNodeId, scale, spacing, patternSpacing, patternTileType, verticalAlignment } = paint;
  const { horizontalAlignment, noiseType, noiseSize, density, customEffectId } = paint;
  return {
    ...(sourceNodeId && { sourceNodeId: parseGuid(sourceNodeId) }),
    ...(scale && { scale }),
    ...(spacing && { spacing }),
    ...(patternSpacing && { patternSpacing }),
    ...(patternTileType && { patternTileType }),
    ...(verticalAlignment && { verticalAlignment }),
    ...(horizontalAlignment && { horizontalAlignment }),
    ...(noiseType && { noiseType }),
    ...(noiseSize && { noiseSize }),
    ...(density !== undefined && { density }),
    ...(customEffectId && { customEffectId: { guid: parseGuid(customEffectId) } }),
  };
}

export function fillPaintsWithBindings(context: FigWriteContext, node: DesignNode): Fig.Paint[] {
  // The result has one paint for each fill, in the same order, so index k below still matches the
  // path "fills/k/color" in boundVariables.
  const paints = withUnseenParts(context, node, 'fillPaints', node.fills.map(fillToKiwiPaint));
  return paints.map((paint, k) => paintColorBinding(context, node, paint, `fills/${k}/color`));
}

export function strokePaintsWithBindings(context: FigWriteContext, node: DesignNode): Fig.Paint[] {
  const paints = withUnseenParts(context, node, 'strokePaints', node.strokes.map(fillToKiwiPaint));
  return paints.map((paint, k) => paintColorBinding(context, node, paint, `strokes/${k}/color`));
}

/** A file's paint says itself which variable its colour follows. */
export function paintColorBinding(
  context: FigWriteContext,
  { boundVariables }: Pick<DesignNode, 'boundVariables'>,
  paint: Fig.Paint,
  path: string,
): Fig.Paint {
  const variableId = boundVariables[path];
  // Must run before colorVar is taken off, since it reads the link that the paint still carries.
  if (followsAbsent(context, paint, variableId)) return paint;
  // Drops the earlier link in every other case, so that a colour unbound or bound anew in the
  // design doesn't go on following the old variable.
  const { colorVar: _earlier, ...unbound } = paint;
  // A variable that is gone has left its colour.
  if (!variableId || !context.graph.variables.has(variableId)) return unbound;
  const alias = variableAliasReference(context, variableId);
  return { ...unbound, colorVar: { dataType: 'ALIAS', resolvedDataType: 'COLOR', value: { alias } } };
}

/** Whether the paint's variable is in a library that the file doesn't hold. The link stays for those who have it. */
function followsAbsent({ graph }: FigWriteContext, { colorVar }: Fig.Paint, variableId: string | undefined): boolean {
  // An alias without a guid stays as long as the design binds nothing at this path. One with a
  // guid stays only if the design still names that same variable and the graph lacks it. Without a
  // colorVar the answer is false.
  const alias = colorVar?.value?.alias;
  if (!alias?.guid) return alias !== undefined && variableId === undefined;
  return guidToString(alias.guid) === variableId && !graph.variables.has(variableId);
}

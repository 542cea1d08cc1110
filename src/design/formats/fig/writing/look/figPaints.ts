import type { Color, DesignNode, Paint } from '#design/scene';
import { parseGuid } from '../../identifiers/figGuid';
import { hexToBytes } from '../../images/hexToBytes';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { variableAliasReference } from '../variables/bindingRecords';

export function safeColor({ r, g, b, a = 1 }: Omit<Color, 'a'> & { readonly a?: number }): Fig.Color {
  return { r, g, b, a };
}

export function fillToKiwiPaint(paint: Paint): Fig.Paint {
  const { type, color, opacity, visible, blendMode = 'NORMAL', gradientStops, imageHash, imageScaleMode } = paint;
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

type BoundNode = Pick<DesignNode, 'boundVariables'>;

export function fillPaintsWithBindings(context: FigWriteContext, node: BoundNode & Pick<DesignNode, 'fills'>) {
  return node.fills.map((fill, k) => paintColorBinding(context, node, fillToKiwiPaint(fill), `fills/${k}/color`));
}

export function strokePaintsWithBindings(context: FigWriteContext, node: BoundNode & Pick<DesignNode, 'strokes'>) {
  return node.strokes.map((stroke, k) =>
    paintColorBinding(context, node, fillToKiwiPaint(stroke), `strokes/${k}/color`),
  );
}

/** A file's paint says itself which variable its colour follows. */
export function paintColorBinding(
  context: FigWriteContext,
  { boundVariables }: BoundNode,
  paint: Fig.Paint,
  path: string,
): Fig.Paint {
  const { colorVar: _earlier, ...unbound } = paint;
  const variableId = boundVariables[path];
  // A variable that is gone has left its colour.
  if (!variableId || !context.graph.variables.has(variableId)) return unbound;
  const alias = variableAliasReference(context, variableId);
  return { ...unbound, colorVar: { dataType: 'ALIAS', resolvedDataType: 'COLOR', value: { alias } } };
}

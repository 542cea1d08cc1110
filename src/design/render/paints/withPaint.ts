import type { Paint as DrawingPaint, Shader } from 'canvaskit-wasm';
import type { Paint } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingBlendMode } from './blendModes';
import { makeGradientShader } from './gradientShaders';
import { makeImageShader } from './imageShaders';
import { makePatternShader } from './patternShaders';
import { type PaintOwner, resolvePaintColor } from './resolvePaintColor';

/**
 * Draws with the drawing library's paints set to a paint of the design. Nothing is drawn for one that can't be shown, such as an image that
 * is missing.
 */
export function withPaint(
  context: DrawContext,
  paint: Paint,
  owner: PaintOwner,
  targets: readonly DrawingPaint[],
  draw: () => void,
): void {
  const { drawing } = context.renderer;
  const shader = makeShader(context, paint, owner);
  if (shader === 'nothing') return;
  const { r, g, b, a } = resolvePaintColor(context.graph, paint, owner);
  const blendMode = toDrawingBlendMode(drawing, paint.blendMode);
  for (const target of targets) {
    target.setShader(shader);
    target.setColorComponents(r, g, b, a);
    target.setBlendMode(blendMode);
  }
  try {
    draw();
  } finally {
    for (const target of targets) {
      target.setShader(null);
      target.setBlendMode(drawing.BlendMode.SrcOver);
    }
    shader?.delete();
  }
}

/** null for what shows as a plain colour. */
function makeShader(context: DrawContext, paint: Paint, { node }: PaintOwner): Shader | null | 'nothing' {
  switch (paint.type) {
    case 'SOLID':
    case 'NOISE':
    case 'CUSTOM':
      return null;
    case 'IMAGE':
      return makeImageShader(context, paint, node) ?? 'nothing';
    case 'PATTERN':
      return makePatternShader(context, paint, node);
    case 'EMOJI':
    case 'VIDEO':
      return 'nothing';
    default:
      return makeGradientShader(context, paint, node) ?? 'nothing';
  }
}

/*
 * Turns a gradient paint into a shader of the drawing library. Colours are converted to what the
 * library takes, and the matrix that carries the gradient's unit square onto the node lets each
 * kind be built from fixed points in that square.
 */
import type { Shader } from 'canvaskit-wasm';
import { type Matrix, Matrix2D } from '#basics';
import { affineToMatrix, closedStops, type DesignNode, gradientSize, invertAffine, type Paint } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { toDrawingColor } from './resolvePaintColor';

/** null for a gradient without stops or place. The caller frees it. */
export function makeGradientShader({ renderer, graph }: DrawContext, paint: Paint, node: DesignNode): Shader | null {
  const { type, gradientStops, gradientTransform } = paint;
  if (!gradientStops?.length || !gradientTransform) return null;
  const stops = type === 'GRADIENT_ANGULAR' ? closedStops(gradientStops) : gradientStops;
  const { Shader, TileMode } = renderer.drawing;
  const colors = new Float32Array(
    stops.flatMap(({ color }) => {
      const { r, g, b, a } = toDrawingColor(graph, color);
      return [r, g, b, a];
    }),
  );
  const positions = stops.map(({ position }) => position);
  const matrix = [...gradientShaderMatrix(node, gradientTransform)];
  switch (type) {
    case 'GRADIENT_RADIAL':
      return Shader.MakeRadialGradient([0.5, 0.5], 0.5, colors, positions, TileMode.Clamp, matrix);
    case 'GRADIENT_ANGULAR':
      return Shader.MakeSweepGradient(0.5, 0.5, colors, positions, TileMode.Clamp, matrix);
    // The linear ramp runs from 0 to 1 and the effect looks colours up in it. At the middle of the
    // right edge, (1, 0.5), that gives 2 * 0.5 = 1, the last stop; a corner gives 2 and is clamped
    // to it.
    case 'GRADIENT_DIAMOND': {
      const ramp = Shader.MakeLinearGradient([0, 0], [1, 0], colors, positions, TileMode.Clamp);
      const shader = renderer.shaders.diamondGradient?.makeShaderWithChildren([], [ramp], matrix) ?? null;
      // The finished shader holds on to the ramp by itself, so this handle must go, also where no
      // shader came about.
      ramp.delete();
      return shader;
    }
    default:
      return Shader.MakeLinearGradient([0, 0.5], [1, 0.5], colors, positions, TileMode.Clamp, matrix);
  }
}

/** From the gradient's own unit square to the node. */
function gradientShaderMatrix(node: DesignNode, transform: NonNullable<Paint['gradientTransform']>): Matrix {
  const { width, height } = gradientSize(node);
  // The right factor applies first: out of gradient space into the unit square of the node, then
  // up to its size.
  return Matrix2D.multiply(Matrix2D.scaled(width, height), affineToMatrix(invertAffine(transform)));
}

/** The ramp along the distance from the centre, measured in steps along the axes. */
export const diamondGradientSource = `
uniform shader ramp;
half4 main(float2 point) {
  float2 away = abs(point - 0.5);
  return ramp.eval(float2(2 * (away.x + away.y), 0));
}`;

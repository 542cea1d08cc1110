import type { OverlayContext } from '../OverlayContext';

/** The edges of the canvas's pixels, once they are eight pixels of the screen apart. */
export function drawPixelGrid({ renderer, canvas, state, viewport }: OverlayContext): void {
  const { devicePixelRatio: ratio, width, height } = viewport;
  const spacing = state.zoom * ratio;
  if (spacing < 8) return;
  const uniforms = [state.panX * ratio, state.panY * ratio, spacing, ratio];
  const shader = renderer.shaders.pixelGrid?.makeShader(uniforms);
  if (!shader) return;
  const { auxFill } = renderer.paints;
  auxFill.setColorComponents(0, 0, 0, 1);
  auxFill.setShader(shader);
  canvas.drawRect4f(0, 0, width, height, auxFill);
  auxFill.setShader(null);
  shader.delete();
}

/**
 * A line takes the one pixel of the screen that is nearest. Light and dark dots take turns in it, since a design may be light where its page is dark:
 * everywhere, one or the other shows.
 */
export const pixelGridSource = `
uniform float2 origin;
uniform float spacing;
uniform float ratio;
half4 main(float2 point) {
  float2 pixel = floor(point * ratio);
  float2 line = floor((pixel - origin) / spacing + 0.5);
  float2 nearest = floor(origin + line * spacing + 0.5);
  bool isLine = pixel.x == nearest.x || pixel.y == nearest.y;
  bool isLight = mod(pixel.x + pixel.y, 2) < 1;
  return !isLine ? half4(0) : isLight ? half4(0.28) : half4(0, 0, 0, 0.11);
}`;

/*
 * Renders a shader on a fresh canvas, lets it draw twice without advancing its time, and encodes
 * the result as an image file. Each call has its own canvas and shader, so calls share only the
 * flag that `destroy` sets.
 */
import { findCanvasRefusal } from '#basics';
import { type ShaderPreset, type Size, shaderImageType } from '#design/scene';
import { hasGpuInterface } from './hasGpuInterface';
import { createShaderCanvas } from './ShaderPlayer';
import type { ShaderRasterizer } from './ShaderRasterizer';
import { type RunningShader, startShader } from './startShader';

/** Draws shaders as image files; null where the browser can't draw any, or would hand out stripes in their place. */
export function createShaderRasterizer(): ShaderRasterizer | null {
  if (!hasGpuInterface() || findCanvasRefusal('offscreen')) return null;
  let isDestroyed = false;
  return {
    async render(preset: ShaderPreset, size: Size): Promise<Uint8Array | null> {
      const canvas = createShaderCanvas(size);
      let shader: RunningShader | undefined;
      try {
        shader = await startShader(preset, canvas);
        // Some effects need what they drew before.
        for (let frame = 0; frame < 2; frame++) await shader.drawFrame(0);
        const bytes = await encode(canvas);
        // `destroy` doesn't interrupt a running call; that one finishes and answers null.
        return isDestroyed ? null : bytes;
      } finally {
        // Also runs when the start failed and there is no shader yet.
        shader?.dispose();
      }
    },
    destroy(): void {
      isDestroyed = true;
    },
  };
}

/**
 * Copies to a 2D canvas because the pixels can be read there, and they decide the file type.
 */
async function encode(canvas: HTMLCanvasElement): Promise<Uint8Array | null> {
  const { width, height } = canvas;
  const copy = new OffscreenCanvas(width, height);
  const context = copy.getContext('2d');
  if (!context) return null;
  context.drawImage(canvas, 0, 0);
  const file = await copy.convertToBlob(shaderImageType(context.getImageData(0, 0, width, height).data));
  return new Uint8Array(await file.arrayBuffer());
}

import type { ShaderPreset, Size } from '#design/scene';

/** Draws shaders as pictures. */
export interface ShaderRasterizer {
  /** The bytes of an image file; null when there is nothing to see. */
  render(preset: ShaderPreset, size: Size): Promise<Uint8Array | null>;
  destroy(): void;
}

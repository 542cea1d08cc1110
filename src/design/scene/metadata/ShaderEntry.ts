import { z } from 'zod';

/** One step of a shader picture, with the steps inside it. */
export interface ShaderComponentNode {
  type: string;
  id?: string;
  props?: Record<string, unknown>;
  children?: ShaderComponentNode[];
}

const shaderComponentNode: z.ZodType<ShaderComponentNode> = z.object({
  type: z.string().min(1).max(100),
  id: z.string().exactOptional(),
  props: z.record(z.string(), z.unknown()).exactOptional(),
  get children() {
    return z.array(shaderComponentNode).exactOptional();
  },
});

const shaderPreset = z.object({
  components: z.array(shaderComponentNode).min(1),
  structureVersion: z.number().exactOptional(),
});

export type ShaderPreset = z.infer<typeof shaderPreset>;

const side = z.number().min(0);

/** The shader that an image paint shows. */
export const shaderEntry = z.object({
  /** The image's hash. */
  image: z.string().min(1),
  preset: shaderPreset,
  /** The size of the image as it was last drawn, and the digest of the preset that it shows. */
  frame: z.object({ width: side, height: side, preset: z.string().min(1) }).exactOptional(),
});

export type ShaderEntry = z.infer<typeof shaderEntry>;

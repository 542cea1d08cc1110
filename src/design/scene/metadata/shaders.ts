import { bytesToHex } from '@noble/hashes/utils.js';
import { TRANSPARENT } from '../defaults/paints';
import type { Size } from '../geometry/Rect';
import { hashBytes } from '../identifiers/hashBytes';
import { randomHex } from '../identifiers/randomValues';
import type { DesignNode } from '../nodes/DesignNode';
import type { PluginDataEntry } from '../nodes/PluginDataEntry';
import type { Paint } from '../paints/Paint';
import { readEngineMetadataEntries, writeEngineMetadataEntries } from './engineMetadata';
import { NodeMetadataKeys } from './nodeMetadataKeys';
import type { ShaderEntry, ShaderPreset } from './ShaderEntry';

export function getShaderEntries({ pluginData }: DesignNode): ShaderEntry[] {
  return readEngineMetadataEntries(pluginData, NodeMetadataKeys.shader);
}

/** The shader that an image paint of the node shows. */
export function findShaderForPaint(node: DesignNode, { type, imageHash }: Paint): ShaderEntry | null {
  if (type !== 'IMAGE' || !imageHash) return null;
  return getShaderEntries(node).find(({ image }) => image === imageHash) ?? null;
}

/** The node's plugin data with new shaders, and without those whose image no paint shows any more. */
export function setShaderEntries(
  node: DesignNode,
  paints: readonly Paint[],
  newEntries: readonly ShaderEntry[] = [],
): PluginDataEntry[] {
  const shown = new Set(paints.filter(({ type }) => type === 'IMAGE').map(({ imageHash }) => imageHash));
  const entries = new Map([...getShaderEntries(node), ...newEntries].map((entry) => [entry.image, entry]));
  const kept = [...entries.values()].filter(({ image }) => shown.has(image));
  return writeEngineMetadataEntries(node.pluginData, NodeMetadataKeys.shader, kept);
}

/** A paint for a shader that hasn't been drawn yet, and its entry. */
export function createShaderImage(preset: ShaderPreset): { paint: Paint; shader: ShaderEntry } {
  const image = randomHex(20);
  return {
    paint: {
      type: 'IMAGE',
      color: { ...TRANSPARENT },
      opacity: 1,
      visible: true,
      imageHash: image,
      imageScaleMode: 'FILL',
    },
    shader: { image, preset: structuredClone(preset) },
  };
}

export function shaderPresetDigest(preset: ShaderPreset): string {
  return bytesToHex(hashBytes(new TextEncoder().encode(JSON.stringify(preset))));
}

/** Whether the image shows the shader as it is now, in this size. */
export function isShaderFrameCurrent({ frame, preset }: ShaderEntry, { width, height }: Size): boolean {
  return (
    frame !== undefined &&
    Math.round(frame.width) === Math.round(width) &&
    Math.round(frame.height) === Math.round(height) &&
    frame.preset === shaderPresetDigest(preset)
  );
}

/** In how many pixels a shader of this size is drawn: twice as many on each side, and at most 2,048. */
export function shaderFrameSize({ width, height }: Size): Size {
  const factor = Math.min(2, 2048 / Math.max(width, height, 1));
  return { width: Math.max(1, Math.round(width * factor)), height: Math.max(1, Math.round(height * factor)) };
}

/** How to pack the pixels, four bytes each. */
export function shaderImageType(
  pixels: ArrayLike<number>,
): { type: 'image/png' } | { type: 'image/jpeg'; quality: number } {
  for (let alpha = 3; alpha < pixels.length; alpha += 4) if (pixels[alpha] !== 255) return { type: 'image/png' };
  return { type: 'image/jpeg', quality: 0.9 };
}

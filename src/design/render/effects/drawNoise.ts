/*
 * Walks a grid over the node's box, clipped to its shape, and lets a hash of each place decide
 * whether a dot is drawn there and how strongly.
 */
import { clamp } from '#basics';
import type { DesignNode } from '#design/scene';
import type { DrawContext } from '../core/DrawContext';
import { clipNodeShape } from '../shapes/NodeShape';
import type { NoiseEffect } from './noiseEffects';

/** Dots whose places depend on the node's own coordinates alone, so that they move with it. */
export function drawNoise({ renderer, canvas }: DrawContext, node: DesignNode, noise: NoiseEffect): void {
  const { width, height } = node;
  const { density = 0.3, noiseSize, color = black, opacity = color.a } = noise;
  const limit = clamp(density, 0, 1);
  const cell = Math.max(2, Math.round((noiseSize?.x ?? 0.5) * 8));
  // Large nodes get a wider grid: 1000 × 1000 gives √(1,000,000 / 12,000) ≈ 9.1, so a step of 10
  // and 10,000 places.
  const step = Math.max(cell, Math.ceil(Math.sqrt((width * height) / mostCells)));
  const { auxFill } = renderer.paints;
  canvas.save();
  clipNodeShape(renderer, canvas, node);
  auxFill.setAntiAlias(false);
  for (let y = 0; y < height; y += step) {
    for (let x = 0; x < width; x += step) {
      const value = noiseHash((x + 1) * 73_856_093 + (y + 1) * 19_349_663);
      // A hash of exactly 0 would pass a limit of 0, hence the second test.
      if (value > limit || !limit) continue;
      // At the default density, the factor runs from 0.35 to 0.545.
      auxFill.setColorComponents(color.r, color.g, color.b, clamp(opacity * (0.35 + 0.65 * value), 0, 1));
      canvas.drawRect4f(x, y, Math.min(width, x + 1), Math.min(height, y + 1), auxFill);
    }
  }
  auxFill.setAntiAlias(true);
  canvas.restore();
}

const black = { r: 0, g: 0, b: 0, a: 1 };
const mostCells = 12_000;

/** 0 to 1, scattered. */
function noiseHash(value: number): number {
  const scattered = Math.sin(value * 12.9898) * 43_758.5453;
  return scattered - Math.floor(scattered);
}

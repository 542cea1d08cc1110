/*
 * Renders one frame to a canvas of its own, has it encoded by way of `betweenFrames`, and hands
 * out the blob.
 */
import type { AnimationProject, Scene } from '#animation/document';
import { checkCanvasReading } from '#basics';
import { betweenFrames } from '../pictures/betweenFrames';
import { renderFrameToCanvas } from './renderFrameToCanvas';

/** One frame as a PNG. A project without a background stays transparent. */
export async function exportPng(source: AnimationProject | Scene, time: number): Promise<Blob> {
  checkCanvasReading('element');
  const canvas = await renderFrameToCanvas(source, time, true);
  const write = () => new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  const png = await betweenFrames(write);
  // Only after encoding, which still needs the pixels, and before the check, so that a failure
  // frees them too.
  canvas.width = canvas.height = 0;
  if (!png) throw new Error('Не удалось создать PNG');
  return png;
}

import type { CompositionFrame } from '#animation/document';

type Size = Pick<CompositionFrame, 'width' | 'height'>;

/** Where the artwork's upper left corner lies on the canvas, and how much it grows: it keeps its size, or fills 85% in the middle. */
export function placeOnCanvas(
  { width, height }: Size,
  canvas: Size,
  preserveViewport: boolean,
): { x: number; y: number; scale: number } {
  if (preserveViewport) return { x: 0, y: 0, scale: 1 };
  const scale = Math.min(canvas.width / width, canvas.height / height) * 0.85;
  return { x: (canvas.width - width * scale) / 2, y: (canvas.height - height * scale) / 2, scale };
}

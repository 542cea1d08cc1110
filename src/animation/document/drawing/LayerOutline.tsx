import { ImageBrokenIcon } from '@phosphor-icons/react/dist/csr/ImageBroken';
import { useLayoutEffect, useState } from 'react';
import { TimeIsUp, withinTime } from '#basics';
import { layerPathData } from '../outline/layerPathData';
import type { Layer } from '../project/AnimationProject';
import { drawInTurn } from './drawInTurn';
import { paintingTime } from './paintingTime';

/** A layer's outline in the colour around it, or an icon when it would hold the page. */
export function LayerOutline({ layer, size }: { layer: Layer; size: number }) {
  const [path, setPath] = useState<string>();
  useLayoutEffect(() => drawInTurn(layer, () => setPath(soonDrawnPath(layer))), [layer]);
  if (path === tooSlow) return <ImageBrokenIcon size={size / 2} />;
  const { width, height, fill, strokeWidth } = layer;
  const paint =
    fill === 'none' ? { fill: 'none', stroke: 'currentColor', strokeWidth } : { fill: 'currentColor', stroke: 'none' };
  return (
    <svg
      width={size}
      height={size}
      viewBox={[-0.8 * width, -0.8 * height, Math.max(1, 1.6 * width), Math.max(1, 1.6 * height)].join(' ')}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      {...paint}
    >
      <path d={path} />
    </svg>
  );
}

/** In the place of an outline. */
const tooSlow = '';

/** Milliseconds, like the next. Between two outlines the page goes on. */
const longestDrawing = 300;

/** What the browser may take then. It paints all that a list shows at once. */
const longestPainting = 50;

function soonDrawnPath(layer: Layer): string {
  if (paintingTime([{ original: layer, pose: layer, time: 0 }], layer) > longestPainting) return tooSlow;
  try {
    return withinTime(longestDrawing, () => layerPathData(layer));
  } catch (failure) {
    if (failure instanceof TimeIsUp) return tooSlow;
    throw failure;
  }
}

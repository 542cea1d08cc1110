import type { AnimationEditorState } from '../../AnimationEditorState';
import { screenScale } from '../view/screenScale';

type Look = Pick<AnimationEditorState, 'view' | 'stageSize' | 'zoom'>;

/**
 * How many pixels the browser draws for one of the composition's. With the hint in `CanvasArea.module.css` Chromium draws a reduced one in its own size
 * first, down to a quarter.
 */
export function drawnScale(state: Look): number {
  const scale = screenScale(state) * devicePixelRatio;
  const isWhole = isReduced(state) && scale >= 0.25 && devicePixelRatio <= 1.5 && !isFirefox();
  return isWhole ? 1 : scale;
}

/** Whether it is shown smaller than it is, but could be drawn in its own size in time. */
export function isReduced(state: Look): boolean {
  const { width, height } = state.view;
  return screenScale(state) < 1 && width * height <= mostExactPixels;
}

/** Full HD. */
const mostExactPixels = 1920 * 1080;

/** It draws everything as large as it is shown. */
const isFirefox = () => CSS.supports('-moz-appearance', 'none');

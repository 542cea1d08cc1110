/*
 * Draws a panel near the top left corner with the renderer's frame times, node counts and cache
 * state, and below the text a bar graph of recent frames once any are buffered. The background is
 * painted first, so its height is worked out before a line is written, and a line added to the
 * text has to be counted there too. Text and graph share one running `top`, which each written
 * line moves down.
 */
import { type Color, RULER_SIZE } from '#design/scene';
import { fillWith, type OverlayContext, strokeWith } from '../overlays/OverlayContext';
import { showsRulers } from '../overlays/rulers/showsRulers';
import { roundBox } from '../shapes/roundedRects';
import { FRAME_HISTORY } from './FrameStats';

/** What frames cost: averages, and a bar for each of the last ones. */
export function drawProfilerHud(context: OverlayContext): void {
  const { canvas, renderer, state, texts } = context;
  const { stats, phases } = renderer.profiler;
  // A phase without an average counts as 0, and averages of 0.01 ms or less are left out, so the
  // panel's height can differ between frames.
  const shown = shownPhases
    .map((name) => [name, phases.averages.get(`render:${name}`) ?? 0] as const)
    .filter(([, average]) => average > 0.01);
  // Four lines are fixed, and phases add one each plus their heading. Without phases `&&` gives 0
  // and 4 lines remain; three phases give 4 + 3 + 1 = 8.
  const lines = 4 + (shown.length && shown.length + 1);
  const left = (showsRulers(state) ? RULER_SIZE : 0) + padding;
  // Eight lines need 8 * 13 + 12 = 116 pixels; the graph and its legend add 40 + 13 + 6 = 59.
  const height = lines * lineHeight + 2 * padding + (stats.bufferCount ? graphHeight + lineHeight + padding : 0);
  canvas.drawRRect(roundBox([left, left, left + 312, left + height], 4), fillWith(context, colors.panel));

  let top = left + padding;
  const write = (text: string, aside = '', color = colors.text) => {
    texts.draw(canvas, text, { x: left + padding, y: top }, { size: 10, color });
    if (aside) texts.draw(canvas, aside, { x: left + padding + 130, y: top }, { size: 10, color });
    top += lineHeight;
  };
  const { scenePictureMode: mode, avgGpuTime } = stats;
  write(
    `FPS: ${Math.round(stats.smoothedFps)} (${stats.avgFrameTime.toFixed(1)}ms)`,
    `Nodes: ${stats.totalNodes} (${stats.culledNodes} culled)`,
  );
  write(`CPU: ${stats.avgCpuTime.toFixed(1)}ms`, `Draws: ${stats.drawCalls}`);
  write(`GPU: ${avgGpuTime > 0 ? `${avgGpuTime.toFixed(1)}ms` : 'n/a'}`, `Cache: ${mode === 'hit' ? 'HIT' : 'MISS'}`);
  // The second word completes the name of the field read below, scenePictureRecordTime or
  // scenePictureDrawTime.
  const scene = mode === 'record' ? (['record', 'Record'] as const) : (['picture', 'Draw'] as const);
  write(`${scene[0]}: ${stats[`scenePicture${scene[1]}Time`].toFixed(1)}ms`, `flush: ${stats.flushTime.toFixed(1)}ms`);
  if (shown.length) write('Phases:', '', colors.dim);
  for (const [name, average] of shown) {
    write(`  ${name}: ${average.toFixed(2)}ms`, '', colors.dim);
  }
  if (stats.bufferCount) drawGraph(context, left + padding, top + padding / 2);
}

/** The newest frame stands at the right end. */
function drawGraph(context: OverlayContext, left: number, top: number): void {
  const { canvas, renderer, texts } = context;
  const bottom = top + graphHeight;
  canvas.drawRRect(roundBox([left, top, left + 300, bottom], 2), fillWith(context, colors.graph));
  const history = renderer.profiler.stats.history();
  for (const [k, { cpuTime, gpuTime }] of history.entries()) {
    // A short history leaves its gap at the left: the last entry has k = length - 1, so it lands
    // at (FRAME_HISTORY - 1) * 2.5 however few there are.
    const x = left + (FRAME_HISTORY - history.length + k) * 2.5;
    const bar = (time: number, color: Color) => {
      // A time of 0 or NaN gets no bar.
      if (time > 0) canvas.drawRect4f(x, bottom - heightOf(time), x + 2, bottom, fillWith(context, color));
    };
    bar(cpuTime, cpuTime < 16.7 ? colors.green : cpuTime < 33.3 ? colors.yellow : colors.red);
    // Painted over the CPU bar in the same place, so only the part of a longer CPU bar above it
    // stays visible.
    bar(gpuTime, colors.gpu);
  }
  const budget = bottom - heightOf(16.67);
  canvas.drawLine(left, budget, left + 300, budget, strokeWith(context, colors.budget, { dash: [3, 3] }));
  let x = left;
  for (const [label, color] of legend) {
    canvas.drawRect4f(x, bottom + 5, x + 6, bottom + 11, fillWith(context, color));
    const look = { size: 10, color: colors.dim };
    texts.draw(canvas, label, { x: x + 9, y: bottom + 2 }, look);
    x += 9 + texts.measure(label, look).width + 10;
  }
}

/** 50 milliseconds fill the graph. */
function heightOf(time: number): number {
  // 25 ms give 20 pixels; 80 ms would give 64 and are cut to 40.
  return Math.min((time / 50) * graphHeight, graphHeight);
}

const shownPhases = [
  'scene',
  'drawPicture',
  'recordPicture',
  'volatile',
  'sectionTitles',
  'componentLabels',
  'selection',
  'rulers',
  'flush',
];
const padding = 6;
const lineHeight = 13;
const graphHeight = 40;

type ColorName = 'panel' | 'text' | 'dim' | 'green' | 'yellow' | 'red' | 'gpu' | 'budget' | 'graph';

const colors: Readonly<Record<ColorName, Color>> = {
  panel: { r: 0.1, g: 0.1, b: 0.1, a: 0.85 },
  text: { r: 0.9, g: 0.9, b: 0.9, a: 1 },
  dim: { r: 0.55, g: 0.55, b: 0.55, a: 1 },
  green: { r: 0.3, g: 0.85, b: 0.4, a: 1 },
  yellow: { r: 1, g: 0.85, b: 0.2, a: 1 },
  red: { r: 1, g: 0.3, b: 0.3, a: 1 },
  gpu: { r: 0.4, g: 0.6, b: 1, a: 1 },
  budget: { r: 1, g: 1, b: 1, a: 0.3 },
  graph: { r: 0.05, g: 0.05, b: 0.05, a: 0.5 },
};

/**
 * Has to stand after `colors`, which it reads as soon as the module loads.
 */
const legend: readonly (readonly [string, Color])[] = [
  ['60fps', colors.green],
  ['30fps', colors.yellow],
  ['slow', colors.red],
  ['GPU', colors.gpu],
];

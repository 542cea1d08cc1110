/*
 * Fills the strip along the top and the one down the left of the window, then draws the same ruler
 * twice, once for each axis, inside a clip of its own. The selection's bounds on the screen are
 * worked out once and split into a span for each axis. A ruler is painted in layers: highlight of
 * the span, ticks with their numbers, badges at the ends of the span, and last the positions of
 * guides, so that later layers cover earlier ones. Pan and zoom turn pixels into canvas units and
 * back.
 */
import {
  type Bounds,
  type Color,
  MEASURE_COLOR,
  mergeBounds,
  RULER_BACKGROUND,
  RULER_HIGHLIGHT_ALPHA,
  RULER_MAJOR_TICK,
  RULER_MINOR_TICK,
  RULER_SIZE,
  RULER_TEXT_COLOR,
  RULER_TICK_COLOR,
  rectToBounds,
  roundTo,
} from '#design/scene';
import { type Box, roundBox } from '../../shapes/roundedRects';
import { guideScreenSegment } from '../guides/guideSegments';
import { boundsOnScreen, fillWith, type OverlayContext, selectionColors } from '../OverlayContext';
import { strokeLine } from '../strokeOnPixels';

/** The rulers above and on the left, with where the selection and the chosen guides lie. */
export function drawRulers(context: OverlayContext): void {
  const { canvas, renderer, state, viewport } = context;
  const { width, height } = viewport;
  const theme = state.rulerTheme ?? { background: RULER_BACKGROUND, tick: RULER_TICK_COLOR, text: RULER_TEXT_COLOR };
  canvas.drawRect4f(0, 0, width, RULER_SIZE, fillWith(context, theme.background));
  canvas.drawRect4f(0, RULER_SIZE, RULER_SIZE, height, fillWith(context, theme.background));
  const selection = selectionOnScreen(context);
  const { Intersect } = renderer.drawing.ClipOp;

  canvas.save();
  // The clip begins beyond the corner where both strips meet, so ticks and numbers that start
  // before it are cut off there. Without the restore below, the second clip would be intersected
  // with this one and leave nothing of the left ruler.
  canvas.clipRect([RULER_SIZE, 0, width, RULER_SIZE], Intersect, false);
  drawRuler(context, 'x', { length: width, theme, span: selection && [selection[0], selection[2]] });
  canvas.restore();

  // The left one is the upper one turned: its length runs upwards.
  canvas.save();
  canvas.clipRect([0, RULER_SIZE, RULER_SIZE, height], Intersect, false);
  drawRuler(context, 'y', { length: height, theme, span: selection && [selection[1], selection[3]] });
  canvas.restore();
}

interface Ruler {
  /** Pixels. */
  readonly length: number;
  readonly theme: { readonly tick: Color; readonly text: Color };
  /** From where to where the selection reaches. */
  readonly span: readonly [number, number] | null;
}

function drawRuler(context: OverlayContext, axis: 'x' | 'y', { length, theme, span }: Ruler): void {
  const { canvas, state } = context;
  const pan = axis === 'x' ? state.panX : state.panY;
  // Undoes `value * zoom + pan`: with a pan of 100 and a zoom of 2, pixel 300 is 100 on the
  // canvas.
  const toCanvas = (pixel: number) => (pixel - pan) / state.zoom;
  const selection = selectionColors(context);

  if (span) {
    const start = Math.max(RULER_SIZE, span[0]);
    const paint = fillWith(context, selection.color, RULER_HIGHLIGHT_ALPHA);
    if (axis === 'x') canvas.drawRect4f(start, 0, span[1], RULER_SIZE, paint);
    else canvas.drawRect4f(0, start, RULER_SIZE, span[1], paint);
  }

  const step = majorStep(state.zoom);
  // Ticks are counted in fifths of a step, so a multiple of five is a major one, also below zero.
  // Counting starts at the last major tick at or before the ruler's visible start.
  const first = Math.floor(toCanvas(RULER_SIZE) / step) * 5;
  // The ten extra ticks make up for those that lie before the visible start; whatever falls
  // outside is skipped in the loop.
  const count = Math.ceil((toCanvas(length) - toCanvas(0)) / (step / 5)) + 10;
  for (let tick = first; tick < first + count; tick++) {
    const value = (tick * step) / 5;
    const at = value * state.zoom + pan;
    if (at < RULER_SIZE || at > length) continue;
    const isMajor = tick % 5 === 0;
    const depth = RULER_SIZE * (1 - (isMajor ? RULER_MAJOR_TICK : RULER_MINOR_TICK));
    strokeLine(context, axis === 'x' ? [at, depth, at, RULER_SIZE] : [depth, at, RULER_SIZE, at], theme.tick);
    // Numbers closer than 30 pixels to an end of the selection give way to the badge that stands
    // there.
    if (isMajor && !span?.some((end) => Math.abs(end - at) < 30)) {
      drawText(context, axis, `${roundTo(value, step < 1 ? 1 : 0)}`, axis === 'x' ? at + 2 : at - 2, theme.text);
    }
  }

  const ends = (span ?? []).map((end) => {
    const text = `${Math.round(toCanvas(end))}`;
    const { width } = context.texts.measure(text, { color: selection.foreground, size: 10 });
    // Only the place is held back at the ruler's start; the text still tells where the end really
    // lies. Half a badge includes three pixels of room on either side of the text.
    return { at: Math.max(RULER_SIZE, end), text, half: (width + 6) / 2 };
  });
  // The numbers of a small layer stand side by side.
  const missing = ends.length ? Math.max(0, ends[0].half + 1 + ends[1].half - (ends[1].at - ends[0].at)) : 0;
  for (const [k, { at: end, text, half }] of ends.entries()) {
    const at = end + (k ? missing / 2 : -missing / 2);
    const badge: Box = axis === 'x' ? [at - half, 3, at + half, 17] : [3, at - half, 17, at + half];
    canvas.drawRRect(roundBox(badge, 2), fillWith(context, selection.plate ?? selection.color));
    drawText(context, axis, text, axis === 'x' ? at - half + 3 : at + half - 5, selection.foreground);
  }

  for (const { at, text } of shownGuides(context, axis)) {
    const half = context.texts.measure(text, { color: MEASURE_COLOR, size: 10 }).width / 2;
    drawText(context, axis, text, axis === 'x' ? at - half : at + half, MEASURE_COLOR);
  }
}

/** On the left ruler texts read upwards, from `at` on. */
function drawText({ canvas, texts }: OverlayContext, axis: 'x' | 'y', text: string, at: number, color: Color): void {
  const look = { color, size: 10 };
  canvas.save();
  if (axis === 'x') canvas.translate(at, 3);
  else {
    // Moving comes before turning, so that `at` still counts along the ruler and not along the
    // turned axes.
    canvas.translate(3, at);
    canvas.rotate(-90, 0, 0);
  }
  texts.draw(canvas, text, { x: 0, y: 0 }, look);
  canvas.restore();
}

/** So many units of the canvas that their lines are at least 100 pixels apart. */
export function majorStep(zoom: number): number {
  const least = 100 / zoom;
  const power = 10 ** Math.floor(Math.log10(least) + 1e-9);
  // The tolerance keeps a ratio that rounding left a hair above 1, 2 or 5 from taking the next
  // wider step.
  const factor = [1, 2, 5].find((each) => least / power <= each + 1e-9) ?? 10;
  return factor * power;
}

function selectionOnScreen(context: OverlayContext): readonly [number, number, number, number] | null {
  const { graph, state, space } = context;
  const nodes = graph.getNodes(state.selectedIds);
  const box = mergeBounds(nodes.map((node) => space.bounds(node)));
  const bounds: Bounds | null = box && rectToBounds(box);
  return bounds && boundsOnScreen(context, bounds);
}

/** The guide that is dragged, or else those that are selected and under the pointer. */
function shownGuides({ graph, state, viewport }: OverlayContext, axis: 'x' | 'y'): { at: number; text: string }[] {
  const { preview, selected, hovered } = state.guides;
  // A guide that is both selected and hovered is listed once, or its text would be drawn twice.
  const isSame = selected?.guideId === hovered?.guideId && selected?.ownerId === hovered?.ownerId;
  const refs = preview ? [] : [selected, isSame ? null : hovered];
  const guides = refs.flatMap((ref) => {
    const guide = ref && graph.getNode(ref.ownerId)?.guides.find(({ id }) => id === ref.guideId);
    return guide ? [{ ownerId: ref.ownerId, ...guide }] : [];
  });
  return [...(preview ? [preview] : []), ...guides].flatMap((guide) => {
    const owner = graph.getNode(guide.ownerId);
    if (!owner || guide.axis !== axis) return [];
    const { x1, y1 } = guideScreenSegment(graph, owner, guide, { ...state, ...viewport });
    return [{ at: axis === 'x' ? x1 : y1, text: `${roundTo(guide.position, 2)}` }];
  });
}

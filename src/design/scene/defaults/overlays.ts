import type { Color } from '../paints/Color';
import { BLACK } from './paints';

/** The selection's colour, and what is drawn on top of it. */
export interface SelectionTheme {
  readonly color: Color;
  readonly foreground: Color;
}

export const SELECTION_COLOR = color(0.23, 0.51, 0.96);
export const DEFAULT_SELECTION_THEME: SelectionTheme = { color: SELECTION_COLOR, foreground: color(1, 1, 1) };
/** Around components, component sets and instances. */
export const COMPONENT_COLOR = color(0.592, 0.278, 1);
export const SLOT_COLOR = color(0.949, 0.294, 0.737);
export const SNAP_COLOR = color(1, 0, 0.56);
/** For distances with their labels, and for the values on rulers. */
export const MEASURE_COLOR = color(0.949, 0.282, 0.133);
export const RULER_BACKGROUND = color(0.14, 0.14, 0.14);
export const RULER_TICK_COLOR = color(0.4, 0.4, 0.4);
export const RULER_TEXT_COLOR = color(0.55, 0.55, 0.55);
export const PADDING_OVERLAY_STROKE = color(0.28, 0.64, 1, 0.82);
export const PADDING_OVERLAY_FILL = color(0.28, 0.64, 1, 0.1);
export const SPACING_OVERLAY_STROKE = color(1, 0.32, 0.68, 0.78);
export const SPACING_OVERLAY_FILL = color(1, 0.32, 0.68, 0.1);
export const SPACING_BADGE_COLOR = color(0.886, 0.271, 0.686);
export const PADDING_BADGE_COLOR = color(0.271, 0.592, 0.973);
export const ISSUE_ERROR_COLOR = color(0.949, 0.282, 0.133);
export const ISSUE_WARNING_COLOR = color(1, 0.702, 0.078);
export const ISSUE_OTHER_COLOR = color(0.55, 0.55, 0.55);
/** Pulses on nodes that the assistant works on. */
export const AI_ACTIVE_COLOR = color(0.26, 0.52, 0.96);
export const AI_DONE_COLOR = color(0.16, 0.73, 0.36);
export const CARET_COLOR = BLACK;

/** Alphas laid on the selection's, the component's or the slot's colour. */
export const SLOT_FILL_ALPHA = 0.08;
export const MARQUEE_FILL_ALPHA = 0.08;
/** For parents' outlines and the pen's handles. */
export const SECONDARY_OUTLINE_ALPHA = 0.5;
export const DASHED_OUTLINE_ALPHA = 0.6;
export const CONTAINER_HIGHLIGHT_ALPHA = 0.1;
export const STRONG_OUTLINE_ALPHA = 0.8;
export const RULER_HIGHLIGHT_ALPHA = 0.3;
export const TEXT_SELECTION_ALPHA = 0.3;
export const ISSUE_FILL_ALPHA = 0.08;

/** Sizes in screen pixels. */
export const RULER_SIZE = 20;
/** Ticks and the baseline of numbers, as parts of the ruler's size. */
export const RULER_MAJOR_TICK = 0.5;
export const RULER_MINOR_TICK = 0.25;
export const RULER_TEXT_BASELINE = 0.65;
/** How near to the major step a tick counts as major. */
export const RULER_MAJOR_EPSILON = 0.01;
/** For the pen's points and tangents. */
export const HANDLE_DOT_RADIUS = 2.5;
/** On and off. */
export const OUTLINE_DASH: readonly [number, number] = [1.75, 1.25];
export const LAYOUT_OVERLAY_STROKE_WIDTH = 1.5;
export const VALUE_BADGE_HEIGHT = 16.5;
export const VALUE_BADGE_RADIUS = 2.5;
/** On each side. */
export const VALUE_BADGE_PADDING = 4.5;
export const COMPONENT_SET_BORDER_WIDTH = 1.5;
export const ISSUE_STROKE_WIDTH = 1.5;
export const ISSUE_BADGE_OUTSET = 1.5;
/** Milliseconds. */
export const AI_PULSE_PERIOD = 1500;

function color(r: number, g: number, b: number, a = 1): Color {
  return { r, g, b, a };
}

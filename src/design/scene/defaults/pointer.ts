/** How far a click or the pointer may miss a node, in screen pixels like all below that say nothing else. */
export const HIT_TEST_TOLERANCE = 3.5;
/** A finger hides what it presses. */
export const FINGER_HIT_TOLERANCE = 10;
export const HANDLE_HIT_RADIUS = 6;
/** For a vector's points while it is edited. */
export const VERTEX_HIT_RADIUS = 8;
export const MOVE_SNAP_THRESHOLD = 5;
/** How far a tap of the pencil may tremble. */
export const PENCIL_TOLERANCE = 2.5;

/** Around the badge of a padding or gap, in the frame's own units, like the next two. */
export const VALUE_HIT_TOLERANCE = 8;
/** Around a gap of an auto layout frame. */
export const SPACING_HIT_MARGIN = 12;
/** How deep a padding can be hit at most, from the frame's edge. */
export const PADDING_HIT_DEPTH = 20;

/** The factors within which one turn of the wheel zooms. */
export const WHEEL_ZOOM_MIN_STEP = 0.75;
export const WHEEL_ZOOM_MAX_STEP = 1.25;

export const ROTATION_SNAP_DEGREES = 15;

/** A text that a click makes. */
export const DEFAULT_TEXT_BOX_WIDTH = 200;
export const DEFAULT_TEXT_BOX_HEIGHT = 24;

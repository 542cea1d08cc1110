/*
 * Gives a new layer the fields that set its look, picked by type from a table. An entry is either
 * fixed or worked out from the theme and ink around the layer, and a type without one gets an
 * empty object.
 */
import {
  type Color,
  DEFAULT_FRAME_FILL,
  DEFAULT_SHAPE_FILL,
  type DesignNode,
  type DesignNodeType,
  SECTION_FILLS,
  SECTION_STROKE,
  solidPaint,
} from '#design/scene';
import type { EditorState } from '../state/EditorState';

interface Surroundings {
  readonly theme: EditorState['theme'];
  /** Stands out there. */
  readonly ink: Color;
}

/** How a new layer of the type looks. */
export function defaultShapeStyle(type: DesignNodeType, surroundings: Surroundings): Partial<DesignNode> {
  const style = styles[type];
  // Rectangles, ellipses and stars share one entry, so each layer gets a deep copy. Without it,
  // changing one layer's fills in place would change the table, too.
  return structuredClone(typeof style === 'function' ? style(surroundings) : (style ?? {}));
}

type Style = Partial<DesignNode>;

const line = ({ ink }: Surroundings): Style => ({
  fills: [],
  strokes: [{ ...solidPaint(ink), weight: 1, align: 'CENTER' }],
});
const shape = { fills: [DEFAULT_SHAPE_FILL] };

const styles: { readonly [Type in DesignNodeType]?: Style | ((surroundings: Surroundings) => Style) } = {
  FRAME: { fills: [DEFAULT_FRAME_FILL], clipsContent: true },
  COMPONENT: { fills: [DEFAULT_FRAME_FILL] },
  SECTION: ({ theme }) => ({ fills: [SECTION_FILLS[theme]], strokes: [SECTION_STROKE], cornerRadius: 2 }),
  RECTANGLE: shape,
  ELLIPSE: shape,
  STAR: shape,
  POLYGON: { ...shape, pointCount: 3 },
  LINE: line,
  VECTOR: line,
  TEXT: ({ ink }) => ({ fills: [solidPaint(ink)] }),
};

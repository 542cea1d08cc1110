import {
  BLACK,
  DEFAULT_FRAME_FILL,
  DEFAULT_SHAPE_FILL,
  type DesignNode,
  type DesignNodeType,
  SECTION_FILLS,
  SECTION_STROKE,
} from '#design/scene';
import type { EditorState } from '../state/EditorState';

/** How a new layer of the type looks. */
export function defaultShapeStyle(type: DesignNodeType, theme: EditorState['theme'] = 'light'): Partial<DesignNode> {
  const style = styles[type];
  return structuredClone(typeof style === 'function' ? style(theme) : (style ?? {}));
}

const black = { type: 'SOLID', color: BLACK, opacity: 1, visible: true } as const;
const line = { fills: [], strokes: [{ ...black, weight: 1, align: 'CENTER' }] } as const;
const shape = { fills: [DEFAULT_SHAPE_FILL] };

type Style = Partial<DesignNode>;

const styles: { readonly [Type in DesignNodeType]?: Style | ((theme: EditorState['theme']) => Style) } = {
  FRAME: { fills: [DEFAULT_FRAME_FILL], clipsContent: true },
  COMPONENT: { fills: [DEFAULT_FRAME_FILL] },
  SECTION: (theme) => ({ fills: [SECTION_FILLS[theme]], strokes: [SECTION_STROKE], cornerRadius: 2 }),
  RECTANGLE: shape,
  ELLIPSE: shape,
  STAR: shape,
  POLYGON: { ...shape, pointCount: 3 },
  LINE: line,
  VECTOR: line,
  TEXT: { fills: [black] },
};

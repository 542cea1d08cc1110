import type { DesignNode, DesignNodeType } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

const renamed: { readonly [Type in DesignNodeType]?: Fig.NodeType } = {
  POLYGON: 'REGULAR_POLYGON',
  // Other fields of these records say that they are more than frames.
  GROUP: 'FRAME',
  COMPONENT_SET: 'FRAME',
  COMPONENT: 'SYMBOL',
};

export function mapToFigmaType(type: DesignNodeType): Fig.NodeType {
  return renamed[type] ?? (type as Fig.NodeType); // the others have one name in both
}

/** Text that stands on a path, as long as its letters have their places there, or there are none. */
export function isPathText({ type, text, textPathData, derivedTextGlyphs }: DesignNode): boolean {
  return type === 'TEXT' && textPathData !== null && (!text.trim() || Boolean(derivedTextGlyphs?.length));
}

import type { DesignNode } from '#design/scene';
import { type PreparedParagraph, type TextLook, textTop } from '#design/text';
import type { TextScene } from '../core/DrawContext';

/** A text that was set, and how far it lies below the top of its node. */
export interface PlacedText extends PreparedParagraph {
  readonly top: number;
}

/** null while its fonts are being looked for, and when there are none. It belongs to the renderer. */
export function placeText({ renderer, graph }: TextScene, node: DesignNode, look: TextLook = {}): PlacedText | null {
  const { texts } = renderer;
  if (!texts.isNodeFontLoaded(node)) return null;
  const { documentColorSpace } = graph;
  const { layout, decorations } = texts.preparedParagraph(node, { ...look, documentColorSpace });
  return { layout, decorations, top: textTop(node, layout.getHeight()) };
}

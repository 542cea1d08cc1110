import type { PathBuilder } from 'canvaskit-wasm';
import type { TextArea } from '#design/formats';
import type { DesignNode } from '#design/scene';
import { displayedText, glyphCommands, layoutGlyphs, styleAt } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { TextScene } from '../core/DrawContext';
import { drawCommands } from '../shapes/drawCommands';
import { placeText } from './placeText';
import { storedDecorations, storedGlyphs, storedGlyphsCarryColors } from './storedGlyphs';
import { hasWholeTextOutline, textOutline } from './textOutline';

/** The outline of a text, apart by the fills of its characters; nothing for one with letters that have none, as emoji. */
export function textAreas(context: TextScene, node: DesignNode): readonly TextArea[] | undefined {
  if (!hasWholeTextOutline(context, node)) return undefined;
  if (!node.styleRuns.some(({ style }) => style.fills)) {
    const outline = textOutline(context, node);
    return outline ? [{ d: outline.toSVGString(), fills: undefined }] : undefined;
  }
  return Array.from(drawingsByFills(context, node), ([fills, drawings]) => {
    const path = drawPath(context.renderer.drawing, (all) => {
      for (const draw of drawings) draw(all);
    });
    const d = path.toSVGString();
    path.delete();
    return { d, fills };
  });
}

type Drawing = (path: PathBuilder) => void;

function drawingsByFills(context: TextScene, node: DesignNode): Map<TextArea['fills'], Drawing[]> {
  const areas = new Map<TextArea['fills'], Drawing[]>();
  const add = (fills: TextArea['fills'], draw: Drawing) => {
    const known = areas.get(fills);
    if (known) known.push(draw);
    else areas.set(fills, [draw]);
  };
  const isStored = node.derivedTextGlyphs?.length && storedGlyphsCarryColors(node);
  const text = isStored ? null : placeText(context, node);
  if (text) {
    for (const glyph of layoutGlyphs(node, text.layout, displayedText(node), text.top) ?? [])
      add(styleAt(node.styleRuns, glyph.firstCharacter ?? -1).fills, (path) =>
        drawCommands(path, glyphCommands(glyph) ?? [], glyph.x, glyph.y),
      );
  } else {
    for (const { path, matrix, fills } of storedGlyphs(context.renderer, node))
      add(fills, (all) => all.addPath(path, ...matrix));
  }
  for (const { x, y, width, height, fills } of text?.decorations(text.top) ?? storedDecorations(node))
    add(fills, (path) => path.addRect([x, y, x + width, y + height]));
  return areas;
}

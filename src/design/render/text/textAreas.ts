import type { PathBuilder } from 'canvaskit-wasm';
import type { TextArea } from '#design/formats';
import { type DesignNode, lettersCarryColors } from '#design/scene';
import { displayedText, glyphCommands, layoutGlyphs, styleAt } from '#design/text';
import { drawPath, pathData } from '#platform/drawing';
import type { TextScene } from '../core/DrawContext';
import { drawCommands } from '../shapes/drawCommands';
import { addDecoration } from './addDecoration';
import { coveredOutline } from './coveredOutline';
import { emojiAmongLetters } from './emojiPictures';
import { showsStoredLetters } from './isSetAlike';
import { type PlacedText, placeText } from './placeText';
import { storedDecorations, storedGlyphs } from './storedGlyphs';
import { hasWholeTextOutline } from './textOutline';

/** The outline of a text, apart by the fills of its characters; nothing for one with letters that have none. Emoji may stand among them. */
export function textAreas(context: TextScene, node: DesignNode): readonly TextArea[] | undefined {
  if (!hasWholeTextOutline(context, node) && !emojiAmongLetters(context, node).length) return undefined;
  const areaOf = (fills: TextArea['fills'], draw: Drawing): TextArea => {
    const path = drawPath(context.renderer.drawing, draw);
    const d = pathData(path, 2);
    path.delete();
    return { d, fills };
  };
  // A stroke would show the parts in which fonts draw a letter.
  if (node.strokes.some(({ visible }) => visible) && !node.styleRuns.some(({ style }) => style.fills)) {
    const outline = coveredOutline(context, node);
    return outline ? [areaOf(undefined, (path) => path.addPath(outline))] : undefined;
  }
  const text = showsStoredGlyphs(context, node) ? null : placeText(context, node);
  return Array.from(drawingsByFills(context, node, text), ([fills, drawings]) =>
    areaOf(fills, (path) => {
      for (const draw of drawings) draw(path);
    }),
  );
}

/** Whether the letters show whose outlines lie in the node. Along a path they do even where they can't have colours of their own. */
function showsStoredGlyphs(context: TextScene, node: DesignNode): boolean {
  return showsStoredLetters(context, node) && (node.textPathData !== null || lettersCarryColors(node));
}

type Drawing = (path: PathBuilder) => void;

function drawingsByFills(
  context: TextScene,
  node: DesignNode,
  text: PlacedText | null,
): Map<TextArea['fills'], Drawing[]> {
  const areas = new Map<TextArea['fills'], Drawing[]>();
  const add = (fills: TextArea['fills'], draw: Drawing) => {
    const known = areas.get(fills);
    if (known) known.push(draw);
    else areas.set(fills, [draw]);
  };
  if (text) {
    for (const glyph of layoutGlyphs(node, text.layout, displayedText(node), text.top) ?? [])
      add(styleAt(node.styleRuns, glyph.firstCharacter ?? -1).fills, (path) =>
        drawCommands(path, glyphCommands(glyph) ?? [], glyph.x, glyph.drawnY),
      );
  } else {
    const ownColors = lettersCarryColors(node);
    for (const { path, matrix, fills } of storedGlyphs(context.renderer, node))
      add(ownColors ? fills : undefined, (all) => all.addPath(path, ...matrix));
  }
  for (const line of text?.decorations(text.top) ?? storedDecorations(node)) {
    add(line.fills, (path) => addDecoration(context.renderer.drawing, path, line));
  }
  return areas;
}

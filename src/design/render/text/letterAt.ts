import { type DesignNode, lettersCarryColors, type Point, type TextGlyph } from '#design/scene';

/** The letter that people see at a point of a text that shows the letters of its file; a text that is set here knows its own. */
export function letterAt(node: DesignNode, { x, y }: Point): TextGlyph | undefined {
  const { derivedTextGlyphs, textPathData, fills } = node;
  const isPlain = fills.some(({ visible, type }) => visible && type === 'SOLID');
  if (!derivedTextGlyphs?.length || textPathData || !isPlain || !lettersCarryColors(node)) return undefined;
  const distance = ({ y: baseline, fontSize = 0 }: TextGlyph) => Math.abs(y - (baseline - fontSize / 3));
  const nearest = derivedTextGlyphs.reduce((near, letter) => (distance(letter) < distance(near) ? letter : near));
  const line = derivedTextGlyphs.filter((letter) => letter.y === nearest.y).sort((a, b) => a.x - b.x);
  return line.findLast((letter) => letter.x <= x) ?? line[0];
}

import { hasFontsOfLetters } from '#design/formats';
import type { DesignNode, TextGlyph } from '#design/scene';
import { fontManager, type TextLook } from '#design/text';
import type { TextScene } from '../core/DrawContext';
import { placeText } from './placeText';

/**
 * Whether the letters that a text brought from its file would be the same and lie at the same places if it were set here. Then it is drawn with
 * its font, as texts are that have just been written: that smooths small letters more finely than outlines.
 */
export function isSetAlike(scene: TextScene, node: DesignNode, look?: TextLook): boolean {
  const { derivedTextGlyphs, textPathData } = node;
  if (!derivedTextGlyphs?.length || textPathData || !scene.renderer.texts.isNodeFontLoaded(node)) return false;
  const generation = fontManager.generation();
  const known = answers.get(derivedTextGlyphs);
  if (known?.generation === generation) return known.isAlike;
  const isAlike = hasFontsOfLetters(node) && hasSamePlaces(derivedTextGlyphs, placesOfLetters(scene, node, look));
  answers.set(derivedTextGlyphs, { generation, isAlike });
  return isAlike;
}

/** Whether a text is drawn with the outlines that it brought from its file. */
export function showsStoredLetters(scene: TextScene, node: DesignNode): boolean {
  return Boolean(node.derivedTextGlyphs?.length) && !isSetAlike(scene, node);
}

const answers = new WeakMap<readonly TextGlyph[], { generation: number; isAlike: boolean }>();

type Place = Required<Pick<TextGlyph, 'x' | 'y' | 'fontSize'>>;

function placesOfLetters(scene: TextScene, node: DesignNode, look?: TextLook): Place[] {
  const text = placeText(scene, node, look);
  if (!text) return [];
  const { layout, top } = text;
  const pieces = [
    { lines: layout.getShapedLines(), x: 0, y: top },
    ...layout.getMarkers().map(({ paragraph, x, y }) => ({ lines: paragraph.getShapedLines(), x, y: y + top })),
  ];
  return pieces.flatMap(({ lines, x, y }) =>
    lines.flatMap(({ runs }) =>
      runs.flatMap(({ glyphs, positions, size: fontSize }) =>
        Array.from(glyphs, (_, k) => ({ x: x + positions[2 * k], y: y + positions[2 * k + 1], fontSize })),
      ),
    ),
  );
}

function hasSamePlaces(stored: readonly TextGlyph[], set: readonly Place[]): boolean {
  // With the whole pixels around each, rounding makes no difference. Baselines are rounded once more.
  const nearby = set.flatMap(({ x, y, fontSize }) =>
    [Math.floor(x), Math.ceil(x)].flatMap((left) =>
      [-1, 0, 1].map((down) => `${left} ${Math.round(y) + down} ${fontSize}`),
    ),
  );
  const places = new Set(nearby);
  return stored.every(
    ({ x, y, fontSize, rotation }) => !rotation && places.has(`${Math.round(x)} ${Math.round(y)} ${fontSize}`),
  );
}

import { type DesignNode, hashBytes, type SceneGraph } from '#design/scene';
import { fontManager } from '#design/text';
import type * as Fig from '../../schema/FigRecords';
import { type FontOfText, fontFaceKey } from './fontFields';

/** By which other programs tell whether they have the same fonts, for all that are loaded here. */
export function computeFontDigests(graph: SceneGraph): ReadonlyMap<string, Uint8Array> {
  const digests = new Map<string, Uint8Array>();
  for (const key of documentFontKeys(graph)) {
    const [family, style] = key.split('|');
    const file = fontManager.loadedData(family, style);
    if (file) digests.set(key, digestOf(file));
  }
  return digests;
}

/** All fonts that the texts of a design ask for. */
function documentFontKeys(graph: SceneGraph): ReadonlySet<string> {
  const texts = [...graph.getAllNodes()].filter(({ type }) => type === 'TEXT');
  return new Set(texts.flatMap((node) => [...fontsOfText(node).keys()]));
}

/** Each font of a text and its runs, once. */
export function fontsOfText({
  fontFamily,
  fontWeight,
  italic,
  styleRuns,
}: DesignNode): ReadonlyMap<string, FontOfText> {
  const fonts = new Map<string, FontOfText>();
  for (const style of [{}, ...styleRuns.map((run) => run.style)]) {
    const font = { fontFamily, fontWeight, italic, ...style };
    const key = fontFaceKey(font);
    if (!fonts.has(key)) fonts.set(key, font);
  }
  return fonts;
}

/** The fonts with which the letters were set that a text brought from its file, if that says so. */
export function fontsOfLetters({ derivedTextGlyphs }: DesignNode): readonly Fig.FontMetaData[] | undefined {
  return derivedTextGlyphs?.[0]?.fonts as readonly Fig.FontMetaData[] | undefined; // kept as they were read
}

/** Fonts are large, and designs are saved every few seconds. */
export function digestOf(file: Uint8Array): Uint8Array {
  const digest = digests.get(file) ?? hashBytes(file);
  digests.set(file, digest);
  return digest;
}

const digests = new WeakMap<Uint8Array, Uint8Array>();

import type { Editor } from '#design/editor';
import type { DesignNode, SceneGraph } from '#design/scene';
import {
  DEFAULT_FONT_FAMILY,
  fontManager,
  fontsUsedByNodes,
  hasEmoji,
  lackedLetters,
  missingFonts,
} from '#design/text';

type FontLoader = Pick<Editor, 'loadFontsForNodes'>;

/** All fonts that these layers can have, also those that nobody has seen yet. Fails where they don't come: letters would be boxes, or lack. */
export async function loadFontsOf(editor: FontLoader & Pick<Editor, 'graph'>, ids: readonly string[]): Promise<void> {
  if (!(await loadFontsWithin(30_000, editor, ids)) || waitsForFonts(editor.graph, ids))
    throw new Error('Шрифты ещё загружаются, и вместо букв были бы прямоугольники. Попробуйте снова чуть позже.');
}

/** Whether texts need fonts of the studio that couldn't be fetched. Those from files have brought their letters along, but no emoji. */
function waitsForFonts(graph: SceneGraph, ids: readonly string[]): boolean {
  const needsFonts = ({ text, derivedTextGlyphs }: DesignNode) =>
    text && (!derivedTextGlyphs?.length || hasEmoji(text));
  const texts = fontsUsedByNodes(graph, ids).nodes.filter(needsFonts);
  if (!fontManager.isLoaded(DEFAULT_FONT_FAMILY) && texts.some((node) => missingFonts(node).length)) return true;
  return [...lackedLetters(texts)].some(([kind, letters]) => fontManager.areFallbacksUnavailable(kind, letters));
}

/** Answers whether they came in time. */
export async function loadFontsWithin(ms: number, editor: FontLoader, ids: readonly string[]): Promise<boolean> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const patience = new Promise<false>((resolve) => {
    timer = setTimeout(resolve, ms, false);
  });
  try {
    return await Promise.race([editor.loadFontsForNodes(ids).then(() => true), patience]);
  } finally {
    clearTimeout(timer);
  }
}

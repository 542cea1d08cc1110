import type { Editor } from '#design/editor';
import { fontManager, fontsUsedByNodes, lackedLetters } from '#design/text';

type FontLoader = Pick<Editor, 'loadFontsForNodes'>;

/** All fonts that these layers can have, also those that nobody has seen yet. Fails where they don't come: letters would be boxes. */
export async function loadFontsOf(editor: FontLoader & Pick<Editor, 'graph'>, ids: readonly string[]): Promise<void> {
  const areLoaded = await loadFontsWithin(30_000, editor, ids);
  // Texts from files have brought their letters along.
  const texts = fontsUsedByNodes(editor.graph, ids).nodes.filter((node) => !node.derivedTextGlyphs?.length);
  const lacked = [...lackedLetters(texts)];
  if (!areLoaded || lacked.some(([kind, letters]) => fontManager.areFallbacksUnavailable(kind, letters)))
    throw new Error('Шрифты ещё загружаются, и вместо букв были бы прямоугольники. Попробуйте снова чуть позже.');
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

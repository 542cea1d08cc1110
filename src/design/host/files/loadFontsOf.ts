import type { Editor } from '#design/editor';

/** All fonts of these layers that can be had soon, also those that nobody has seen yet. */
export async function loadFontsOf(editor: Pick<Editor, 'loadFontsForNodes'>, ids: readonly string[]): Promise<void> {
  await Promise.race([editor.loadFontsForNodes(ids), new Promise((resolve) => setTimeout(resolve, patienceMs))]);
}

const patienceMs = 5000;

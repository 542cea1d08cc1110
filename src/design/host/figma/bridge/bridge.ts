import type { FigmaApi, FigmaNode } from './FigmaApi';
import { makeTransfer } from './makeTransfer';
import { makeUiKit } from './makeUiKit';
import { textsFor } from './textsFor';

/** What the plugin's page asks for. */
type Request =
  { type: 'texts'; locale: string } | { type: 'frame' } | { type: 'parts' } | { type: 'kit'; ids: readonly string[] };

const mostComponents = 64;

/**
 * Answers the plugin's page, which alone can save files and knows what language it is read in.
 * What it is told comes in Russian, as it stands in the files, and the page translates it.
 */
export function startBridge(figma: FigmaApi, page: string): void {
  /** What can become a component: the selection, or all components of the page. */
  function parts(): readonly FigmaNode[] {
    const { selection } = figma.currentPage;
    return selection.length ? selection : figma.currentPage.findAllWithCriteria({ types: ['COMPONENT'] });
  }

  async function answer(request: Request): Promise<unknown> {
    if (request.type === 'texts') return { type: 'texts', ...textsFor(request.locale) };
    if (request.type === 'parts')
      return { type: 'parts', parts: parts().map(({ id, name, width, height }) => ({ id, name, width, height })) };
    if (request.type === 'frame') {
      const [node, ...others] = figma.currentPage.selection;
      if (!node || others.length) throw new Error('Выделите один фрейм, группу или векторную фигуру.');
      const { name, ...content } = await makeTransfer(figma, node);
      return { type: 'file', name, ending: 'vuxfigma.json', content: { name, ...content }, warnings: content.warnings };
    }
    const chosen = parts().filter(({ id }) => request.ids.includes(id));
    if (!chosen.length || chosen.length > mostComponents) throw new Error('Отметьте от 1 до 64 элементов.');
    const { kit, warnings } = makeUiKit(figma, chosen.length === 1 ? chosen[0].name : 'UI Kit', chosen);
    return { type: 'file', name: kit.metadata.name, ending: 'vuxkit.json', content: kit, warnings };
  }

  figma.showUI(page, { width: 360, height: 520, themeColors: true });
  figma.ui.onmessage = async (message) => {
    try {
      figma.ui.postMessage(await answer(message as Request)); // only the plugin's own page can write here
    } catch (failure) {
      figma.ui.postMessage({ type: 'failure', reason: failure instanceof Error ? failure.message : String(failure) });
    }
  };
  figma.on('selectionchange', () => figma.ui.postMessage({ type: 'selection' }));
}

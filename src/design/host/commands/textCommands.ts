/*
 * Rows that toggle the style of selected texts. Usability and action both go through
 * selectedTexts, so a row is usable exactly when its run has something to change.
 */
import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import type { DesignCommand } from './DesignCommand';

const category = 'Текст';

/**
 * Other layers and locked texts are left out rather than refused: a rectangle, a locked text and a
 * free one give one text.
 */
const selectedTexts = ({ graph, state }: Editor) =>
  graph.getNodes(state.selectedIds).filter(({ type, locked }) => type === 'TEXT' && !locked);

const hasTexts = (editor: Editor) => selectedTexts(editor).length > 0;

/** Each text changes as one that is typed in does. */
const styled = (label: string, toggle: (editor: Editor, node: DesignNode) => void) => (editor: Editor) =>
  editor.recordStep(label, () => {
    // The loop runs inside a single recordStep call, so three texts make one labelled step, not
    // three.
    for (const node of selectedTexts(editor)) toggle(editor, node);
  });

/** How selected texts are written. */
export const textCommands = [
  {
    id: 'bold',
    label: 'Полужирный',
    category,
    keys: ['Mod+B'],
    keywords: 'bold жирный',
    isUsable: hasTexts,
    run: styled('Toggle bold', ({ textEditing }, node) => textEditing.styling.toggleBold(node)),
  },
  {
    id: 'italic',
    label: 'Курсив',
    category,
    keys: ['Mod+I'],
    keywords: 'italic наклонный',
    isUsable: hasTexts,
    run: styled('Toggle italic', ({ textEditing }, node) => textEditing.styling.toggleItalic(node)),
  },
  {
    id: 'underline',
    label: 'Подчёркнутый',
    category,
    keys: ['Mod+U'],
    keywords: 'underline подчеркнуть',
    isUsable: hasTexts,
    run: styled('Toggle underline', ({ textEditing }, node) => textEditing.styling.toggleUnderline(node)),
  },
] as const satisfies readonly DesignCommand[];

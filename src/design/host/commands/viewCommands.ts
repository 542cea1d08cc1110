/*
 * Rows that change what is seen of the design rather than its layers: rulers, zoom, frames, pages
 * and the selection. Most runs hand over to a single editor method; the rulers row writes to the
 * store itself and then asks for a repaint. Rows without isUsable set no condition of their own,
 * while the others ask for a selection, for layers on the current page or for a second page.
 */
import type { Editor } from '#design/editor';
import { showsRulers } from '#design/render';
import { type DesignCommand, hasSelection } from './DesignCommand';

const category = 'Вид';

/**
 * With a single page there is no other to switch to.
 */
const hasPages = (editor: Editor) => editor.getPages().length > 1;

export function hasLayers(editor: Editor): boolean {
  // Counts direct children of the current page, of whatever type, so a page with one loose
  // rectangle also passes.
  return editor.getChildren(editor.state.currentPageId).length > 0;
}

/** What of the design shows, and how large. */
export const viewCommands = [
  {
    id: 'toggle-rulers',
    label: 'Показать / скрыть линейки',
    category,
    keys: ['Shift+R'],
    keywords: 'rulers guides линейки',
    // A phone has no room for them.
    isUsable: () => showsRulers({ showRulers: true }),
    // The new value is stored before the repaint is asked for, so that the repaint finds it.
    // isUsable ignores the stored value, or rulers that are off could not be switched on again.
    run: ({ store, state, requestRepaint }) => {
      store.setState({ showRulers: !state.showRulers });
      requestRepaint();
    },
  },
  {
    id: 'zoom-fit',
    label: 'Показать всё содержимое',
    category,
    keys: ['Shift+1'],
    keywords: 'zoom fit all вместить',
    run: (editor) => editor.zoomToFit(),
  },
  {
    id: 'zoom-selection',
    label: 'Перейти к выделенному',
    category,
    keys: ['Shift+2'],
    keywords: 'zoom selection выделенное',
    isUsable: hasSelection,
    run: (editor) => editor.zoomToSelection(),
  },
  {
    id: 'zoom-100',
    label: 'Масштаб 100%',
    category,
    keys: ['Mod+0', 'Shift+0'],
    keywords: 'zoom 100 reset масштаб shift+0',
    // Levels are factors, not percentages: 1 is 100%, and the rows below pass 0.5 and 2.
    run: (editor) => editor.zoomToLevel(1),
  },
  {
    id: 'zoom-50',
    label: 'Масштаб 50%',
    category,
    keywords: 'zoom 50 масштаб',
    run: (editor) => editor.zoomToLevel(0.5),
  },
  {
    id: 'zoom-200',
    label: 'Масштаб 200%',
    category,
    keywords: 'zoom 200 масштаб',
    run: (editor) => editor.zoomToLevel(2),
  },
  {
    id: 'zoom-in',
    label: 'Приблизить холст',
    category,
    keys: ['Mod+=', 'Mod+Shift+=', 'Mod++', 'Mod+Shift++'],
    keywords: 'zoom in plus приблизить',
    // Steps multiply, so each looks equally large at any zoom: from 1 to 1.25, then to 1.5625.
    run: (editor) => editor.zoomToLevel(editor.state.zoom * 1.25),
  },
  {
    id: 'zoom-out',
    label: 'Отдалить холст',
    category,
    keys: ['Mod+-', 'Mod+Shift+-'],
    keywords: 'zoom out minus отдалить',
    // Divides by the factor of zoom-in, so that one undoes the other: 1.25 goes back to 1.
    // Multiplying by 0.75 would end at 0.9375.
    run: (editor) => editor.zoomToLevel(editor.state.zoom / 1.25),
  },
  {
    id: 'next-frame',
    label: 'Следующий фрейм',
    category,
    keys: ['N'],
    keywords: 'next frame zoom следующий экран',
    isUsable: hasLayers,
    run: (editor) => editor.zoomToNextFrame(),
  },
  {
    id: 'previous-frame',
    label: 'Предыдущий фрейм',
    category,
    keys: ['Shift+N'],
    keywords: 'previous frame zoom предыдущий экран',
    isUsable: hasLayers,
    run: (editor) => editor.zoomToPreviousFrame(),
  },
  {
    id: 'next-page',
    label: 'Следующая страница',
    category,
    keys: ['PageDown'],
    keywords: 'next page',
    isUsable: hasPages,
    run: (editor) => editor.switchToNextPage(),
  },
  {
    id: 'previous-page',
    label: 'Предыдущая страница',
    category,
    keys: ['PageUp'],
    keywords: 'previous page',
    isUsable: hasPages,
    run: (editor) => editor.switchToPreviousPage(),
  },
  {
    id: 'clear-selection',
    label: 'Снять выделение',
    category,
    keys: ['Escape'],
    keywords: 'deselect clear selection снять',
    isUsable: hasSelection,
    run: (editor) => editor.clearSelection(),
  },
] as const satisfies readonly DesignCommand[];

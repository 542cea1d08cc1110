/*
 * The Russian texts of the canvas, loaded on demand as a whole table or as its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * The quotation marks around `{tool}` let its name stand uninflected.
 */
export default {
  editor: {
    toolOptions: 'Параметры инструмента «{tool}»',
    removeGradientStop: 'Удалить точку градиента',
    cornerRadius: 'Радиус',
    pointCount: 'Количество',
    starRatio: 'Соотношение',
    showUI: 'Показать интерфейс ({shortcut})',
    previewing: 'Просмотр',
    resetPreview: 'Сбросить',
    leavePreview: 'Выйти из просмотра ({shortcut})',
    startPreview: 'Просмотр ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

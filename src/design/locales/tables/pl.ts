/*
 * The Polish texts of the canvas, loaded on demand as a whole table or as its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * The noun before `{tool}` carries the case, so the name goes in unchanged.
 */
export default {
  editor: {
    toolOptions: 'Opcje narzędzia {tool}',
    removeGradientStop: 'Usuń punkt gradientu',
    cornerRadius: 'Promień',
    pointCount: 'Liczba',
    starRatio: 'Proporcja',
    showUI: 'Pokaż interfejs ({shortcut})',
    previewing: 'Podgląd',
    resetPreview: 'Resetuj',
    leavePreview: 'Zakończ podgląd ({shortcut})',
    startPreview: 'Podgląd ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

/*
 * The Italian texts of the canvas, loaded on demand as a whole table or as its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * Translate around `{tool}` and `{shortcut}`, never the names within the braces.
 */
export default {
  editor: {
    toolOptions: 'Opzioni di {tool}',
    removeGradientStop: 'Rimuovi punto sfumatura',
    cornerRadius: 'Raggio',
    pointCount: 'Numero',
    starRatio: 'Rapporto',
    showUI: 'Mostra interfaccia ({shortcut})',
    previewing: 'Anteprima',
    resetPreview: 'Ripristina',
    leavePreview: 'Esci dall’anteprima ({shortcut})',
    startPreview: 'Anteprima ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

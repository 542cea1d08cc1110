/*
 * The German texts of the canvas, fetched only on demand: whole through
 * `loadDesignEditorTranslation`, or the `editor` part alone through `loadEditorTexts`.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * Names in braces must stay as they are in English.
 */
export default {
  editor: {
    toolOptions: 'Optionen für {tool}',
    removeGradientStop: 'Farbverlaufspunkt entfernen',
    cornerRadius: 'Radius',
    pointCount: 'Anzahl',
    starRatio: 'Verhältnis',
    showUI: 'UI anzeigen ({shortcut})',
    previewing: 'Vorschau',
    resetPreview: 'Zurücksetzen',
    leavePreview: 'Vorschau verlassen ({shortcut})',
    startPreview: 'Vorschau ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

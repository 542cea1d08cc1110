/*
 * The French texts of the canvas, loaded on demand as a whole table or as its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * The typographic apostrophe needs no escaping within single quotes.
 */
export default {
  editor: {
    toolOptions: 'Options de {tool}',
    removeGradientStop: 'Supprimer le point de dégradé',
    cornerRadius: 'Rayon',
    pointCount: 'Nombre',
    starRatio: 'Rapport',
    showUI: 'Afficher l’interface ({shortcut})',
    previewing: 'Aperçu',
    resetPreview: 'Réinitialiser',
    leavePreview: 'Quitter l’aperçu ({shortcut})',
    startPreview: 'Aperçu ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

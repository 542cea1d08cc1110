/*
 * The Spanish texts of the canvas, loaded on demand as a whole table or as its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * `satisfies` checks the keys against the shared type without widening the export.
 */
export default {
  editor: {
    toolOptions: 'Opciones de {tool}',
    removeGradientStop: 'Eliminar parada de degradado',
    cornerRadius: 'Redondeado',
    pointCount: 'Cantidad',
    starRatio: 'Proporción',
    showUI: 'Mostrar interfaz ({shortcut})',
    previewing: 'Vista previa',
    resetPreview: 'Restablecer',
    leavePreview: 'Salir de la vista previa ({shortcut})',
    startPreview: 'Vista previa ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;

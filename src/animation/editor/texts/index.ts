/*
 * Hands each of the editor's text tables to the platform's `addTexts` as soon as the module is
 * loaded. It exports nothing, so a bare import for the side effect, as in `ui.ts`, is enough.
 */
import { addTexts } from '#platform';
import { canvasTexts } from './canvas';
import { commandTexts } from './commands';
import { compositionTexts } from './compositions';
import { editFaultTexts } from './editFaults';
import { editingTexts } from './editing';
import { editLabelTexts } from './editLabels';
import { importTexts } from './imports';
import { panelTexts } from './panels';
import { screenTexts } from './screen';
import { shapeTexts } from './shapes';

for (const area of [
  canvasTexts,
  editingTexts,
  editFaultTexts,
  editLabelTexts,
  panelTexts,
  compositionTexts,
  importTexts,
  commandTexts,
  screenTexts,
  shapeTexts,
])
  addTexts(area);

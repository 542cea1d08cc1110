import { addTexts } from '#app';
import '#app/texts/editor';
import { canvasTexts } from './canvas';
import { commandTexts } from './commands';
import { compositionTexts } from './compositions';
import { editingTexts } from './editing';
import { importTexts } from './imports';
import { panelTexts } from './panels';
import { screenTexts } from './screen';

for (const area of [canvasTexts, editingTexts, panelTexts, compositionTexts, importTexts, commandTexts, screenTexts])
  addTexts(area);

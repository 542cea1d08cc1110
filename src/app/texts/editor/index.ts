/*
 * Registers the editor's text tables as a side effect of being imported; it exports nothing.
 */
import { addTexts } from '../translationTable';
import { editingTexts } from './editing';
import { effectParameterTexts } from './effectParameters';
import { effectTexts } from './effects';
import { motionTexts } from './motion';
import { shapeTexts } from './shapes';

// A further area needs its import and a place in this list.
for (const area of [editingTexts, effectTexts, effectParameterTexts, motionTexts, shapeTexts]) addTexts(area);

/*
 * Importing this module is enough to register the timeline's texts: it hands each area's table to
 * the platform's addTexts, and it exports nothing.
 */
import { addTexts } from '#platform';
import { curveTexts } from './curves';
import { effectNameTexts } from './effectNames';
import { effectParameterTexts } from './effectParameters';
import { effectTexts } from './effects';
import { fillTexts } from './fills';
import { lookTexts } from './looks';
import { motionTexts } from './motion';
import { propertyTexts } from './properties';
import { trackTexts } from './tracks';

// One call per area, so a new area needs both its import and a place in this list.
for (const area of [
  curveTexts,
  effectNameTexts,
  effectParameterTexts,
  effectTexts,
  fillTexts,
  lookTexts,
  motionTexts,
  propertyTexts,
  trackTexts,
])
  addTexts(area);

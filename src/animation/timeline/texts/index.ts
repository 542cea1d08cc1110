import { addTexts } from '#app';
import '#app/texts/editor';
import { curveTexts } from './curves';
import { effectTexts } from './effects';
import { fillTexts } from './fills';
import { lookTexts } from './looks';
import { propertyTexts } from './properties';
import { trackTexts } from './tracks';

for (const area of [curveTexts, effectTexts, fillTexts, lookTexts, propertyTexts, trackTexts]) addTexts(area);

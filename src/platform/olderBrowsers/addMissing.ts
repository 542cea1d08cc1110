/*
 * Adds what the browser lacks: the imports bring array methods and text segmentation, and the code
 * below adds abort signals everywhere, but elements, workers and styles only where there is a
 * document.
 */
import 'core-js/modules/es.array.to-reversed';
import 'core-js/modules/es.array.to-sorted';
import 'core-js/modules/es.array.to-spliced';
import 'core-js/modules/es.array.with';
import 'core-js/modules/es.typed-array.to-reversed';
import 'core-js/modules/es.typed-array.to-sorted';
import 'core-js/modules/es.typed-array.with';
import '@formatjs/intl-segmenter/polyfill.js';
import { checkVisibility } from './checkVisibility';
import { joinSignals } from './joinSignals';
import { prepareWorkers } from './prepareWorkers';
import { requestVideoFrame } from './requestVideoFrame';
import { translateStyles } from './translateStyles';

// What the browser has stays its own.
AbortSignal.any ??= joinSignals;
// Workers run this file, too.
if (typeof document !== 'undefined') {
  Element.prototype.checkVisibility ??= checkVisibility;
  HTMLVideoElement.prototype.requestVideoFrameCallback ??= requestVideoFrame;
  // `document.currentScript` is set only while a classic script first runs, so the address for
  // later workers has to be taken here.
  if (document.currentScript instanceof HTMLScriptElement) prepareWorkers(document.currentScript.src);
  if (!CSS.supports('selector(:has(*))')) translateStyles();
}

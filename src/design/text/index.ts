export { resolveTextDirection } from './direction/resolveTextDirection';
export { FONT_WEIGHT_NAMES, type FontFace, fontStyleName, parseFontStyle } from './fonts/fontStyles';
export { stripFamilySuffix } from './fonts/stripFamilySuffix';
export { applyVariablesWithLayout } from './layout/applyVariablesWithLayout';
export { createLayoutScheduler, type LayoutScheduler } from './layout/createLayoutScheduler';
export { loadLayoutEngine } from './layout/engine/loadLayoutEngine';
export { distrustDerivedLayout } from './layout/imported/trustsDerivedLayout';
export { estimateTextSize } from './layout/measuring/estimateTextSize';
export { recomputeTextAutoSize } from './layout/measuring/recomputeTextAutoSize';
export {
  getTextMeasurer,
  installTextMeasurer,
  type TextMeasurer,
  withTextMeasurer,
} from './layout/measuring/textMeasurer';
export { computeAllLayouts, computeLayout } from './layout/results/computeLayout';

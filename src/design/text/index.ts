export { resolveTextDirection } from './direction/resolveTextDirection';
export { displayedText, displayedTextInRange } from './displayed/displayedText';
export { bindCanvasTextInput } from './editing/bindCanvasTextInput';
export { newTextKey, textOfKey } from './editing/createTextEditCommands';
export { createTextEditing } from './editing/createTextEditing';
export { selectionListType } from './editing/createTextStyling';
export { incomingText } from './editing/incomingText';
export type { TextEditor } from './editing/TextEditor';
export { fallbackScriptsForText } from './fonts/fallbacks/fallbackScriptsForText';
export { fontFidelityReport } from './fonts/fontFidelityReport';
export { DEFAULT_FONT_FAMILY, fontsUsedByNodes } from './fonts/fontKeys';
export { FONT_WEIGHT_NAMES, fontStyleName, parseFontStyle } from './fonts/fontStyles';
export { inkSpanOfGeometryBlob } from './fonts/glyphs/inkSpans';
export { loadNodeFontsAndReport } from './fonts/loadNodeFontsAndReport';
export { faceDemand } from './fonts/resolving/FontDemand';
export { fontManager, fontResolver } from './fonts/sharedFonts';
export { stripFamilySuffix } from './fonts/stripFamilySuffix';
export { applyVariablesWithLayout } from './layout/applyVariablesWithLayout';
export { resolveLayoutDirection } from './layout/boxes/resolveLayoutDirection';
export { createLayoutScheduler, type LayoutScheduler } from './layout/createLayoutScheduler';
export { loadLayoutEngine } from './layout/engine/loadLayoutEngine';
export { distrustDerivedLayout, shareLayoutTrust } from './layout/imported/trustsDerivedLayout';
export { estimateTextSize } from './layout/measuring/estimateTextSize';
export { fitChangedTexts } from './layout/measuring/fitChangedTexts';
export { recomputeTextAutoSize } from './layout/measuring/recomputeTextAutoSize';
export {
  getTextMeasurer,
  installTextMeasurer,
  type TextMeasurer,
  withTextMeasurer,
} from './layout/measuring/textMeasurer';
export { computeAllLayouts, computeLayout } from './layout/results/computeLayout';
export { withTextLayout } from './layout/withTextLayout';
export { textOutlineSupport, textToGlyphOutlines } from './outlines/textToGlyphOutlines';
export { TextBlockLayout } from './paragraph/blocks/TextBlockLayout';
export { buildParagraph } from './paragraph/buildParagraph';
export { cutsOffLines } from './paragraph/cutsOffLines';
export { decorationRects, hasDecorations, inked } from './paragraph/decorations/decorationRects';
export { glyphCommands } from './paragraph/decorations/glyphCommands';
export { hasWholeOutline } from './paragraph/decorations/hasWholeOutline';
export { layoutGlyphs } from './paragraph/decorations/layoutGlyphs';
export type { DecorationRect, PositionedGlyph } from './paragraph/decorations/PositionedGlyph';
export type { TextLook } from './paragraph/TextContext';
export { textTop } from './paragraph/textTop';
export { fitTextPathBox } from './path/fitTextPathBox';
export { measureGlyphAnchors, placeGlyphsOnPath } from './path/glyphsOnPath';
export { relayoutTextOnPath } from './path/relayoutTextOnPath';
export { sampleTextPath } from './path/SampledTextPath';
export { textPathBand } from './path/textPathBand';
export { missingFonts } from './prepared/missingFonts';
export { type PreparedParagraph, TextPreparation } from './prepared/TextPreparation';
export { textStyleRunKeys } from './styles/baseTextStyle';
export { characterStylesInRange } from './styles/characterStylesInRange';
export { styleAt } from './styles/styleAt';
export { styleRunsInRange } from './styles/styleRunsInRange';

/*
 * `buildParagraph` (`src/design/text/paragraph/`) sets the text of a node: `shaping/` tells the drawing library the styles, `blocks/` puts
 * paragraphs, lists and indents under each other, `heights/` gives lines of different heights their places, `decorations/` finds the outline of
 * each letter that was set, and the lines under and through them.
 *
 * A canvas has one `TextPreparation` (`prepared/`), which sets each text once for as long as nothing that it follows from changes. It never waits
 * for fonts: what a text lacks is asked for at the one `fontResolver`, and the one `fontManager` finds it. Letters of other scripts come in parts
 * from the studio's own server (`createScriptFonts`). `displayed/` knows how typed text is shown in another case, `measure/` breaks text without
 * the drawing library.
 *
 * In `editing/`, `createTextEditing` has all that typing does; whatever was typed between two other steps, without a rest, is recorded as one,
 * from the first letter on.
 *
 * `src/design/text/layout/` lays out frames once `loadLayoutEngine` is done. `boxes/` describes a frame and all rows and columns in it to the
 * engine, `engine/` has the whole tree worked out at once, and `results/` writes what came of it. Texts are measured by the one `TextMeasurer`
 * that is installed. `browserLayout.test.tsx` lays out frames by chance beside the browser's own layout.
 *
 * What a design file says about sizes and places (`imported/trustsDerivedLayout.ts`) counts for a frame until something changes in it, and again once
 * that is undone. Before the first change `freeLayoutAround` asks whether the studio would put all there by itself: such frames are free of their file for
 * good. Nobody waits for fonts then, since texts keep the size that they have until they say or look something else.
 */

export { displayedOffsets } from './displayed/displayedOffsets';
export { displayedText, displayedTextInRange } from './displayed/displayedText';
export { bindCanvasTextInput } from './editing/bindCanvasTextInput';
export { copiedTextType } from './editing/copiedText';
export { newTextKey, textOfKey } from './editing/createTextEditCommands';
export { createTextEditing } from './editing/createTextEditing';
export { createWriter } from './editing/createWriter';
export { incomingText } from './editing/incomingText';
export { putStyledText, type StyledText, type WrittenText } from './editing/StyledText';
export type { TextEditor } from './editing/TextEditor';
export { lackedLetters } from './fonts/fallbacks/lackedLetters';
export { DEFAULT_FONT_FAMILY, fontsUsedByNodes } from './fonts/fontKeys';
export { FONT_WEIGHT_NAMES, fontStyleName, parseFontStyle } from './fonts/fontStyles';
export { inkSpanOfGeometryBlob } from './fonts/glyphs/inkSpans';
export { faceDemand } from './fonts/resolving/FontDemand';
export { fontManager, fontResolver, fontsGenerationOf } from './fonts/sharedFonts';
export { stripFamilySuffix } from './fonts/stripFamilySuffix';
export { applyVariablesWithLayout } from './layout/applyVariablesWithLayout';
export { filledLength } from './layout/boxes/filledLength';
export { hugsMainSide } from './layout/boxes/hugging';
export { resolveLayoutDirection } from './layout/boxes/resolveLayoutDirection';
export { createLayoutScheduler } from './layout/createLayoutScheduler';
export { loadLayoutEngine } from './layout/engine/loadLayoutEngine';
export { distrustDerivedLayout, recordLostTrust, shareLayoutTrust } from './layout/imported/trustsDerivedLayout';
export { estimateTextSize } from './layout/measuring/estimateTextSize';
export { fitChangedTexts } from './layout/measuring/fitChangedTexts';
export { recomputeTextAutoSize } from './layout/measuring/recomputeTextAutoSize';
export {
  getTextMeasurer,
  installTextMeasurer,
  type TextMeasurer,
  withTextMeasurer,
} from './layout/measuring/textMeasurer';
export { computeAllLayouts, layOutNodes } from './layout/results/computeLayout';
export { type BoxWatch, watchBoxes, withLayout } from './layout/withLayout';
export { withTextLayout } from './layout/withTextLayout';
export { emojiAt, hasEmoji } from './measure/emojiAt';
export { TextBlockLayout } from './paragraph/blocks/TextBlockLayout';
export { buildParagraph } from './paragraph/buildParagraph';
export { cutsOffLines } from './paragraph/cutsOffLines';
export { decorationRects, hasDecorations, inked } from './paragraph/decorations/decorationRects';
export { glyphCommands } from './paragraph/decorations/glyphCommands';
export { hasWholeOutline } from './paragraph/decorations/hasWholeOutline';
export { layoutGlyphs } from './paragraph/decorations/layoutGlyphs';
export { textsWithMistakenLetters } from './paragraph/decorations/mistakenLetters';
export type { DecorationRect, PositionedGlyph } from './paragraph/decorations/PositionedGlyph';
export type { TextLook } from './paragraph/TextContext';
export { textTop } from './paragraph/textTop';
export { fitTextPathBox } from './path/fitTextPathBox';
export { hasBoxesOnPath } from './path/lettersInLine';
export { pulledGeometry } from './path/pulledGeometry';
export { relayoutTextOnPath } from './path/relayoutTextOnPath';
export { sampleTextPath } from './path/SampledTextPath';
export { textPathBand } from './path/textPathBand';
export { faceReadiness } from './prepared/faceReadiness';
export { missingFonts } from './prepared/missingFonts';
export { hasInputs, type ShapingInputs, shapingInputs } from './prepared/shapingInputs';
export { type PreparedParagraph, TextPreparation } from './prepared/TextPreparation';
export { textStyleRunKeys } from './styles/baseTextStyle';
export { characterStylesInRange } from './styles/characterStylesInRange';
export { styleAt } from './styles/styleAt';
export { styleRunsInRange } from './styles/styleRunsInRange';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { selectionListType } from './editing/createTextStyling';
export { fallbackScriptsForText } from './fonts/fallbacks/fallbackScriptsForText';
export { fontFidelityReport } from './fonts/fontFidelityReport';
export { loadNodeFontsAndReport } from './fonts/loadNodeFontsAndReport';
export { computeLayout } from './layout/results/computeLayout';
export { textOutlineSupport, textToGlyphOutlines } from './outlines/textToGlyphOutlines';
export { measureGlyphAnchors, placeGlyphsOnPath } from './path/glyphsOnPath';

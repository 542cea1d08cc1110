/*
 * `src/design/formats/` reads and writes .fig files. A file brings its own schema along, with which `kiwi/` reads its records; `fig/schema/` has
 * the one that new files get, and the types of all records (`Fig.NodeChange`). First `checkFigFile` walks through the whole file without making
 * anything of it, and refuses with its reason what is damaged, too large or made to hold a device; only then `openFigArchive` reads it.
 *
 * Whoever needs only some pages has it read a few fields of each record, and `decodeWholeRecord` gives the rest when a layer needs it. What is
 * saved passes the same check before it replaces a file that opens. This room's checks unpack zstd themselves, because the libraries for browsers
 * trust the lengths in the data.
 *
 * `openFigReaderSession` then reads page by page, each in four steps. `fig/records/` finds all records that the page needs and reads them whole.
 * `fig/instances/` unfolds it to `Occurrence`s, one for every layer that shows, those inside instances included: what components offer, what
 * instances choose, swap or change at any depth is settled there, the outermost last. `fig/reading/` says what each one is as a node: `nodeParts`
 * reads only those parts of a node of which a record speaks. `fig/assembly/` puts these into the design, components before the instances that
 * follow them.
 *
 * Records are replaced and never changed on this way, so all occurrences of one share what they have in common. What a file speaks of and doesn't
 * have is told and passed over; only what would make a design wrong or endless ends the import.
 *
 * `importDesignFile` does all this in a worker (`fig/import/`), which hands the design over in parcels, so that the page never pauses for long.
 *
 * The way back is `serializeDesign`. `fig/writing/` makes a record of each node (`sceneNodeToNodeChanges`), and an instance's record says all that
 * it changes about the layers in it. Instances of deleted components get one again first, which lies on a hidden page (`restoreLostComponents`).
 * When a design is opened, `repairDesign` takes away those that no instance needs any more, and mends what older versions have left.
 *
 * What the studio doesn't model lies in the node's `source` as it was read. A piece of that goes back unchanged only if reading it again gives what the
 * layer has now (`layerInFile.ts`, `staleFields.ts`), and so does what an instance's record says of the layers in it (`ShownLayers`). So a file can't say
 * something else than the canvas. Layers are written as they look in the default modes of their variables; the collections say in which modes the design
 * was left, and the editor goes on in those (`resumeModes`).
 *
 * How a file says each field stands in the tables of `fig/fields/`: which part of a record it is read from, and how an instance says it of
 * its layers. The whole file is written anew each time; texts bring their letters along (`exportTextShaping`), for where a
 * font isn't.
 *
 * Nothing in the studio calls `exportFigFile`, an agreed name, which writes only the changes into an opened file that `bindFigImport` has kept
 * (`fig/patch/`). `svg/writing/` draws layers as SVG; where a canvas is there, boolean shapes, strokes on one side of an edge and the lines
 * of new texts come from that (`svgOutlines`).
 *
 * Who goes on with a design before what they did at another device has come gets both: `fig/joining/` puts the edits on top, record by record.
 * It also tells what was done since a file was read or written (`designEditsSince`), which is all that a page that ends has the time and room to leave.
 *
 * Copied layers are a little .fig document, too (`fig/clipboard/`). Those that other editors hand over as JSON are first written and read as one,
 * so that nothing gets in that a saved design couldn't hold.
 *
 * `createSVGNodes` makes layers of SVG text in two steps: `svg/reading/` finds every shape, text and picture that shows, also through references,
 * and says where it lies and how it is painted; `svg/creating/` makes layers of that, in the SVG's own groups. What animations read in the same
 * way stands in `src/svg/`.
 *
 * `nodesToJSX` writes layers as code. `code/jsx/` says what each layer has that a new one wouldn't, `code/kit/` turns components that act as
 * controls into the parts of a UI kit, and `code/syntax/` makes and prints the code as a tree, so that no text can break it.
 */

export { nodesToJSXCode } from './code/jsx/nodesToJSX';
export { copyMark } from './fig/clipboard/clipboardPage';
export { decodeFigClipboard } from './fig/clipboard/decodeFigClipboard';
export { decodeLayerPayload } from './fig/clipboard/decodeLayerPayload';
export { encodeFigClipboard } from './fig/clipboard/encodeFigClipboard';
export { DamagedFragmentError, MissingComponentError } from './fig/clipboard/prepareFragmentRecords';
export { withVariableKeys } from './fig/clipboard/withVariableKeys';
export { formatVariantName, parseVariantName } from './fig/components/variantNames';
export { findFigThumbnailPageId } from './fig/container/archiveExtras';
export { checkFigFile } from './fig/container/checkFigFile';
export { readFigPicture, readFigPictures } from './fig/container/readFigPicture';
export { layerAddress, layersAt } from './fig/identifiers/layerAddresses';
export { hashImageBytes, sniffImageMime } from './fig/images/imageBytes';
export * from './fig/images/imageLimits';
export { type PictureRoom, pictureRoom } from './fig/images/pictureRoom';
export { usedImages } from './fig/images/usedImages';
export { withPlainPictures } from './fig/images/withPlainPictures';
export {
  checkDesignLimits,
  checkLayerCount,
  checkLayers,
  checkPictures,
} from './fig/import/checkDesignLimits';
export {
  getDesignImportWarnings,
  parseDesignBytes,
  parseNewerDesign,
  readDesignAhead,
  validateDesignBytes,
} from './fig/import/importDesignFile';
export { type DesignEdits, designEditsSince } from './fig/joining/designEditsSince';
export { noteCopyOfFile } from './fig/joining/designsOfFiles';
export { designWithEdits, editedDesignFile } from './fig/joining/designWithEdits';
export { isFigPagePending, loadFigPage, releaseFigImportState } from './fig/pages/FigPages';
export { getFigPageWorker, releaseFigPageWorker } from './fig/pages/pageWorkers';
export { convertFigPaints } from './fig/reading/readPaints';
export { checkFileSize } from './fig/saving/fileSize';
export { layerWeight, sumOfWeights } from './fig/saving/layerWeight';
export { createDesignBytes, serializeDesign, serializeDesignSync } from './fig/saving/serializeDesign';
export { writtenLayers } from './fig/saving/writtenLayers';
export type * as Fig from './fig/schema/FigRecords';
export { lacksHiddenPage } from './fig/writing/document/buildCanvasEntries';
export { writeDesignFile } from './fig/writing/document/rebuildFigFile';
export { fillToKiwiPaint } from './fig/writing/look/figPaints';
export { heldEffects } from './fig/writing/source/heldEffects';
export type { FigWriteRuntime, ShapedText } from './fig/writing/text/FigWriteRuntime';
export { hasFontsOfLetters } from './fig/writing/text/hasFontsOfLetters';
export { defaultIconProvider, type IconProvider } from './icons/IconCache';
export type { IconData } from './icons/IconData';
export { clearIconIdentity, createIconFrame, recolorIcon, replaceIconGlyph } from './icons/iconFrames';
export { createSVGNodes, createSVGNodesFromImport } from './svg/creating/createSVGNodes';
export { computeGroupFit } from './svg/groups/computeGroupFit';
export type { PreparedSvgImport } from './svg/reading/PreparedSvgImport';
export { isSVGMarkup, wrapSvgContent } from './svg/reading/parseSvgMarkup';
export { prepareSVGImport, svgImportFonts } from './svg/reading/prepareSVGImport';
export { createTracedVectors, vectorContentPlacement } from './svg/tracing/tracedVectors';
export { createVectorFromNetwork } from './svg/vectors/createVectorFromNetwork';
export { pathDataToVectorNetwork } from './svg/vectors/pathDataToVectorNetwork';
export { holdsItsContent } from './svg/writing/holdsItsContent';
export { computeContentBounds, renderNodesToSVG } from './svg/writing/renderNodesToSVG';
export type { StrokeArea, SvgOutlines, SvgPicture, TextArea, TextLine } from './svg/writing/SvgExportContext';
export { hasShadowsOfFills, isUnevenlyFaint, shadowGrowth, shapeStrength } from './svg/writing/shadowGrowth';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { type JSXExportResult, NODE_ELEMENT_NAMES, nodesToJSX } from './code/jsx/nodesToJSX';
export { BEHAVIOUR_KIND_TAGS, buildTagPlan, type TagPlan } from './code/kit/buildTagPlan';
export { describeComponentBehaviour } from './code/kit/describeComponentBehaviour';
export { flattenFragments, type ResolvedElement, resolveJSXElementTree } from './code/kit/resolveJSXElementTree';
export { findUiKitPart, UI_KIT_PART_ROLES } from './code/kit/uiKitPartRoles';
export { codeAst } from './code/syntax/codeAst';
export { fillCodeTemplate } from './code/syntax/fillCodeTemplate';
export { jsxAst } from './code/syntax/jsxAst';
export { readFigFragment } from './fig/clipboard/readFigFragment';
export { buildFigArchiveExtras } from './fig/container/archiveExtras';
export { checkFigKiwiStream } from './fig/container/checkFigKiwiStream';
export { compressFigData } from './fig/container/compressFigData';
export { compressFigDataSync } from './fig/container/compressFigDataSync';
export { decompressFigChunk, parseFigKiwiChunks, writeFigKiwiContainer } from './fig/container/figKiwiStream';
export { type OpenedFigArchive, openFigArchive } from './fig/container/openFigArchive';
export { type FigGuid, guidToString, isNullGuid, NULL_FIG_GUID, parseGuid } from './fig/identifiers/figGuid';
export { importDesignFile } from './fig/import/importDesignFile';
export {
  bindFigPages,
  getReaderCheckpoint,
  getReaderDiagnostics,
  hasPendingFigPages,
  populateAllFigPages,
  populateFigPage,
  populateInternalFigPages,
} from './fig/pages/FigPages';
export { bindFigPageWorker, type FigPageWorker, hasFigPageWorker } from './fig/pages/pageWorkers';
export { exportFigFile } from './fig/saving/exportFigFile';
export { getFigCodec, initFigCodec } from './fig/schema/figCodec';
export { encodeBuiltinSchema, FIG_SCHEMA_TEXT } from './fig/schema/figSchema';
export { resolveWriteSchema } from './fig/schema/WriteSchema';
export { type FigReaderSession, openFigReaderSession } from './fig/session/openFigReaderSession';
export type { ReaderCheckpoint } from './fig/session/ReaderCheckpoint';
export { IconCache } from './icons/IconCache';
export { type IconVectorPath, parseIconName } from './icons/IconData';
export { IconifyClient, type IconSearchResult, type IconSetInfo } from './icons/IconifyClient';
export { createIconVector, fitIconChildren, getIconColor, setIconIdentity } from './icons/iconFrames';
export { iconToVectorPaths } from './icons/iconToVectorPaths';
export { decodeKiwiBinarySchema, encodeKiwiBinarySchema } from './kiwi/binarySchema';
export { compileKiwiSchema } from './kiwi/compileKiwiSchema';
export type { KiwiCodec, KiwiRecord } from './kiwi/KiwiCodec';
export type { KiwiSchema } from './kiwi/KiwiSchema';
export { decodeWholeRecord } from './kiwi/lazyRecords';
export { parseKiwiSchema } from './kiwi/parseKiwiSchema';
export { applyGroupFit, type GroupFitRecord, revertGroupFit } from './svg/groups/computeGroupFit';
export type {
  SvgClip,
  SvgElementRecord,
  SvgImportPath,
  SvgImportText,
  SvgTextPiece,
  SvgTextRun,
} from './svg/reading/PreparedSvgImport';
export type { TracedPlacement } from './svg/tracing/tracedVectors';
export { strokeEndsOf, svgStrokePaint, vectorPaintProperties } from './svg/vectors/svgStrokes';
export { geometryBlobToSVGPath } from './svg/writing/geometryBlobToSVGPath';

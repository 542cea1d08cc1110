import type { CanvasKit } from 'canvaskit-wasm';
import type { FigWriteRuntime, ShapedText } from '#design/formats';
import { type DesignNode, ResourceCache, type SceneGraph } from '#design/scene';
import {
  type DecorationRect,
  decorationRects,
  faceReadiness,
  fontsGenerationOf,
  hasDecorations,
  hasInputs,
  inked,
  type ShapingInputs,
  shapingInputs,
} from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { storedDecorations } from '../text/storedGlyphs';
import { shapeTextForExport } from './shapeTextForExport';

/** Sets the texts of a design for its file, so that other programs show them without the fonts. The drawing library comes only when there are some. */
export async function exportTextShaping(graph: SceneGraph): Promise<FigWriteRuntime> {
  const isToBeSet = ({ type, text, derivedTextGlyphs }: DesignNode) =>
    type === 'TEXT' && text !== '' && !derivedTextGlyphs?.length;
  return textShaping(graph, [...graph.getAllNodes()].some(isToBeSet) ? await loadDrawingLibrary() : null);
}

/** The same with a library that is there; without one, texts keep the letters that they came with. */
export function textShaping(graph: SceneGraph, drawing: CanvasKit | null): FigWriteRuntime {
  const texts = textsOf(graph);
  return {
    shapeText(node) {
      const known = texts.get(node.id);
      const generation = fontsGenerationOf(node);
      const { textAlignVertical: align } = node;
      // The line under letters of another colour is one of its own.
      const fills = hasDecorations(node) ? node.fills : null;
      if (
        known?.generation === generation &&
        known.align === align &&
        known.fills === fills &&
        hasInputs(node, known.inputs)
      )
        return known.shaped;
      // Letters of a substitute would show wherever the file is opened, also where the text's own font is.
      const set = drawing && faceReadiness(node) === 'ready' ? shapeTextForExport(drawing, node) : null;
      if (!set) return null;
      const { positioned, ...shaped } = set;
      decorations.set(shaped.glyphs, decorationRects(node, positioned.map(inked)));
      texts.set(node.id, { generation, align, fills, inputs: shapingInputs(node, true), shaped });
      return shaped;
    },
    textDecorations: (node, glyphs) => decorations.get(glyphs) ?? storedDecorations(node),
  };
}

/** A text as it was last set, and what that followed from. */
interface SetText {
  readonly generation: string;
  readonly align: DesignNode['textAlignVertical'];
  readonly fills: DesignNode['fills'] | null;
  readonly inputs: ShapingInputs;
  readonly shaped: ShapedText;
}

/** A design is saved after each edit, which seldom changes more than one of its texts. */
function textsOf(graph: SceneGraph): ResourceCache<string, SetText> {
  const known = setTexts.get(graph);
  if (known) return known;
  const texts = new ResourceCache<string, SetText>({
    maxWeight: 300_000,
    weight: ({ shaped }) => shaped.glyphs.length,
  });
  setTexts.set(graph, texts);
  return texts;
}

const setTexts = new WeakMap<SceneGraph, ResourceCache<string, SetText>>();

const decorations = new WeakMap<object, readonly DecorationRect[]>();

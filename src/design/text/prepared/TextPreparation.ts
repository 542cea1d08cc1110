import { type DesignNode, ResourceCache, type Size } from '#design/scene';
import { displayedText } from '../displayed/displayedText';
import { fontsGeneration, fontsGenerationOf } from '../fonts/sharedFonts';
import type { TextSize } from '../layout/measuring/textMeasurer';
import type { TextBlockLayout } from '../paragraph/blocks/TextBlockLayout';
import { buildParagraph, layOutInNode } from '../paragraph/buildParagraph';
import { decorationRects, hasDecorations, inked } from '../paragraph/decorations/decorationRects';
import { layoutGlyphs } from '../paragraph/decorations/layoutGlyphs';
import type { DecorationRect } from '../paragraph/decorations/PositionedGlyph';
import type { TextContext, TextLook } from '../paragraph/TextContext';
import { textLayoutWidth } from '../paragraph/textLimits';
import { askForEmoji, coverageReadiness } from './coverageReadiness';
import { type FontsSettled, faceReadiness, type NodeFontReadiness } from './faceReadiness';
import { hasInputs, type ShapingInputs, shapingInputs } from './shapingInputs';

/** A text that is ready to be drawn. */
export interface PreparedParagraph {
  readonly layout: TextBlockLayout;
  /** The lines under and through it when it is drawn at (0, `y`). */
  decorations(y: number): readonly DecorationRect[];
}

interface Entry extends PreparedParagraph {
  readonly inputs: ShapingInputs;
  /** The fonts with which it was set, and when these were last the ones that it can have. */
  readonly fonts: string;
  generation: string;
  /** The size of the node in which it was laid out last. */
  laidOutFor: Size | null;
}

/** Sets the texts of one canvas, each once for as long as it stays the same, and asks for the fonts that they lack. */
export class TextPreparation {
  readonly #context: TextContext;
  readonly #onFontsSettled: FontsSettled | undefined;
  readonly #entries = new ResourceCache<string, Entry>({
    maxEntries: 10_000,
    maxWeight: 1_000_000,
    // No text may be too large to be kept.
    weight: ({ layout }) =>
      Math.min(
        layout.blocks.reduce((length, block) => length + block.length, 1),
        500_000,
      ),
    dispose: ({ layout }) => layout.delete(),
  });
  #sizes = new WeakMap<DesignNode, { inputs: ShapingInputs; sizes: Map<number | undefined, TextSize> }>();
  #covered = new WeakMap<DesignNode, ShapingInputs>();
  #generation = '';

  /** `onFontsSettled` hears of the nodes whose fonts came or will never come. */
  constructor(context: TextContext, onFontsSettled?: FontsSettled) {
    this.#context = context;
    this.#onFontsSettled = onFontsSettled;
  }

  /** How far the search for a text's fonts has come. It is drawn when `isNodeFontLoaded`, with boxes for letters that no font has. */
  nodeFontReadiness(node: DesignNode): NodeFontReadiness {
    const faces = faceReadiness(node, this.#onFontsSettled);
    if (faces === 'pending' || faces === 'exhausted' || !node.text) return faces;
    const coverage = this.#coverageReadiness(node);
    return faces === 'substituted' && coverage !== 'pending' ? faces : coverage;
  }

  isNodeFontLoaded(node: DesignNode): boolean {
    const faces = faceReadiness(node, this.#onFontsSettled);
    return faces === 'ready' || faces === 'substituted';
  }

  /** Whether some letters show as boxes, since no font that can be had has them. */
  lacksLetters(node: DesignNode): boolean {
    return node.text !== '' && this.isNodeFontLoaded(node) && this.#coverageReadiness(node) === 'exhausted';
  }

  /** The size of a text, in whole pixels; null while its fonts are missing. */
  measureTextNode(node: DesignNode, width?: number): TextSize | null {
    if (node.type !== 'TEXT' || !node.text || !this.isNodeFontLoaded(node)) return null;
    this.#followFonts();
    let known = this.#sizes.get(node);
    if (!known || !hasInputs(node, known.inputs)) {
      known = { inputs: shapingInputs(node), sizes: new Map() };
      this.#sizes.set(node, known);
    }
    let size = known.sizes.get(width);
    if (!size) {
      const entry = this.#entry(node, 'measured');
      const { layout } = entry;
      layout.layout(textLayoutWidth(node, width));
      entry.laidOutFor = null;
      const baseline = layout.getLineMetrics()[0]?.baseline;
      size = { width: Math.ceil(layout.getLongestLine()), height: Math.ceil(layout.getHeight()), baseline };
      known.sizes.set(width, size);
    }
    return size;
  }

  /** The text as it lies in its node, for whoever asks where its letters are. It is good until the text is measured again. */
  textLayout(node: DesignNode): TextBlockLayout {
    this.#followFonts();
    const entry = this.#entry(node, 'measured');
    const { width, height } = node;
    const { laidOutFor } = entry;
    if (laidOutFor?.width !== width || laidOutFor.height !== height) layOutInNode(entry.layout, node);
    entry.laidOutFor = { width, height };
    return entry.layout;
  }

  /** The text as it is drawn. It stays the cache's own and is good until the next one is asked for. */
  preparedParagraph(node: DesignNode, look: TextLook = {}): PreparedParagraph {
    this.#followFonts();
    const { color = '', documentColorSpace = '', halfLeading = true, foregroundPaint } = look;
    const key = `${halfLeading}:${documentColorSpace}:${color}`;
    // Nobody can tell whether a paint is still the same.
    if (foregroundPaint) this.#entries.delete(`${node.id}:painted`);
    return this.#entry(node, foregroundPaint ? 'painted' : key, look);
  }

  clear(): void {
    this.#entries.clear();
    this.#forgetSizes();
  }

  #forgetSizes(): void {
    this.#sizes = new WeakMap();
    this.#covered = new WeakMap();
  }

  #coverageReadiness(node: DesignNode): NodeFontReadiness {
    this.#followFonts();
    const covered = this.#covered.get(node);
    if (covered && hasInputs(node, covered)) return 'ready';
    const { layout, inputs } = this.#entry(node, 'measured');
    const missing = layout.unresolvedCodepoints();
    if (!missing.length) this.#covered.set(node, inputs);
    return coverageReadiness(node, missing, this.#onFontsSettled);
  }

  /** Without a look, the text is only measured. */
  #entry(node: DesignNode, key: string, look?: TextLook): Entry {
    const fullKey = `${node.id}:${key}`;
    const known = this.#entryWithFonts(node, fullKey);
    if (known && hasInputs(node, known.inputs)) return known;
    const inputs = shapingInputs(node, look !== undefined);
    const layout = buildParagraph(this.#context, node, look, known?.layout);
    const entry: Entry = {
      inputs,
      fonts: fontsGenerationOf(node),
      generation: this.#generation,
      layout,
      laidOutFor: null,
      decorations: rememberedDecorations({ ...node }, layout),
    };
    this.#entries.set(fullKey, entry);
    // What the text lacks is asked for; it is set anew when that comes.
    coverageReadiness(node, layout.unresolvedCodepoints(), this.#onFontsSettled);
    askForEmoji(node, this.#onFontsSettled);
    return entry;
  }

  /** The text as it was set before, also with other letters, if the fonts are still the same that it can have. */
  #entryWithFonts(node: DesignNode, key: string): Entry | undefined {
    const known = this.#entries.get(key);
    if (!known || known.generation === this.#generation) return known;
    if (known.fonts === fontsGenerationOf(node)) {
      known.generation = this.#generation;
      return known;
    }
    this.#entries.delete(key);
    return undefined;
  }

  /** With other fonts, texts look otherwise; when others can be had, they ask for what they lack. */
  #followFonts(): void {
    const generation = fontsGeneration();
    if (this.#generation !== generation) this.#forgetSizes();
    this.#generation = generation;
  }
}

function rememberedDecorations(node: DesignNode, layout: TextBlockLayout): PreparedParagraph['decorations'] {
  let known: { y: number; rects: readonly DecorationRect[] } | undefined;
  return (y) => {
    if (!hasDecorations(node)) return [];
    if (known?.y !== y) {
      const glyphs = layoutGlyphs(node, layout, displayedText(node), y) ?? [];
      known = { y, rects: decorationRects(node, glyphs.map(inked)) };
    }
    return known.rects;
  };
}

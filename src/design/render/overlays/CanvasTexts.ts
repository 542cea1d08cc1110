/*
 * Sets single lines of text, measures them, draws them and keeps them for later use. Measuring and
 * drawing share one cached lookup, so a line that was measured first is not set again when it is
 * drawn with the same look. A line has a paragraph and, where the browser had to help, a picture
 * as well; the picture then decides the width and is what gets drawn, while the height still comes
 * from the paragraph.
 */
import type { Canvas, CanvasKit, Paragraph, TypefaceFontProvider } from 'canvaskit-wasm';
import { type Color, type Point, resolveTextDirection, type Size } from '#design/scene';
import { DEFAULT_FONT_FAMILY, fontManager } from '#design/text';
import { releasing } from '#platform/drawing';
import { FrameCache } from '../core/FrameCache';
import { linePadding, type PictureOfLine, setLineByBrowser } from './setLineByBrowser';

export interface CanvasTextLook {
  readonly color: Color;
  /** 11 when absent. */
  readonly size?: number;
  readonly weight?: 400 | 600;
  /** A longer text ends with "…". */
  readonly maxWidth?: number;
}

interface Line {
  readonly paragraph: Paragraph;
  readonly picture: PictureOfLine | undefined;
}

/** Single lines in the font of the interface, each set once. The browser sets those for which that font has no letters, or hasn't come yet. */
export class CanvasTexts {
  readonly #drawing: CanvasKit;
  readonly #provider: TypefaceFontProvider;
  readonly #lines = new FrameCache<string, Line>({
    maxWeight: 1000,
    // Paragraphs and images lie in CanvasKit's own memory, which garbage collection doesn't free.
    // The cache owns both, so nobody else may delete them.
    release: ({ paragraph, picture }) => {
      paragraph.delete();
      picture?.image.delete();
    },
  });

  constructor(drawing: CanvasKit, provider: TypefaceFontProvider) {
    this.#drawing = drawing;
    this.#provider = provider;
  }

  measure(text: string, look: CanvasTextLook): Size {
    const { paragraph, picture } = this.#line(text, look);
    // The longest line is the width of the text itself; the width of the layout would be
    // `maxWidth`, a million pixels by default.
    return { width: picture?.width ?? paragraph.getLongestLine(), height: paragraph.getHeight() };
  }

  /** With its top left corner at the point. */
  draw(canvas: Canvas, text: string, { x, y }: Point, look: CanvasTextLook): void {
    const { paragraph, picture } = this.#line(text, look);
    // The picture has a padding around its text, so it starts that much further left and up for
    // the text to begin at the point.
    if (picture) this.#drawPicture(canvas, picture, { x: x - linePadding, y: y - linePadding });
    else canvas.drawParagraph(paragraph, x, y);
  }

  #drawPicture(canvas: Canvas, { image, scale }: PictureOfLine, { x, y }: Point): void {
    const { FilterMode, MipmapMode } = this.#drawing;
    canvas.save();
    canvas.translate(x, y);
    // The picture may have several pixels to a unit: at a scale of 2, one 80 pixels wide covers 40
    // units.
    canvas.scale(1 / scale, 1 / scale);
    canvas.drawImageOptions(image, 0, 0, FilterMode.Linear, MipmapMode.None, null);
    canvas.restore();
  }

  endFrame(): void {
    this.#lines.endFrame();
  }

  clear(): void {
    this.#lines.clear();
  }

  #line(text: string, look: CanvasTextLook): Line {
    const { color, size = 11, weight = 400, maxWidth = 1e6 } = look;
    // Whatever changes the look of a line must be in the key, or one look would be drawn for
    // another. Widths are cut to whole numbers, so 120.2 and 120.7 share a line.
    const key = [size, weight, Math.floor(maxWidth), color.r, color.g, color.b, color.a, text].join('\0');
    return this.#lines.get(key, fontManager.generation(), () => {
      const whole = { color, size, weight, maxWidth };
      const paragraph = this.#setLine(text, whole);
      return { paragraph, picture: setLineByBrowser(this.#drawing, paragraph, text, whole) };
    });
  }

  /**
   * Left alignment matters for right-to-left text too: aligned to its start, it would stand at the
   * far end of the very wide layout. The families are tried in order, so the interface font wins
   * wherever it has the letter.
   */
  #setLine(text: string, { color, size, weight, maxWidth }: Required<CanvasTextLook>): Paragraph {
    const { ParagraphBuilder, ParagraphStyle, FontWeight, TextAlign, TextDirection, Color4f } = this.#drawing;
    return releasing((own) => {
      const style = new ParagraphStyle({
        maxLines: 1,
        ellipsis: '…',
        textAlign: TextAlign.Left,
        textDirection: TextDirection[resolveTextDirection({ text, textDirection: 'AUTO' })],
        textStyle: {
          color: Color4f(color.r, color.g, color.b, color.a),
          fontSize: size,
          fontFamilies: [
            DEFAULT_FONT_FAMILY,
            ...fontManager.getArabicFallbackFamilies(),
            ...fontManager.getCJKFallbackFamilies(),
          ],
          fontStyle: { weight: weight === 600 ? FontWeight.SemiBold : FontWeight.Normal },
        },
      });
      // Only the builder is handed to `own`. The paragraph outlives this call and is deleted by
      // the cache.
      const builder = own(ParagraphBuilder.MakeFromFontProvider(style, this.#provider));
      builder.addText(text);
      const line = builder.build();
      // A limit of zero or less is laid out as 1.
      line.layout(Math.max(1, maxWidth));
      return line;
    });
  }
}

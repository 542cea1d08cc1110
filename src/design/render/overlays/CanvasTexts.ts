import type { Canvas, CanvasKit, Paragraph, TypefaceFontProvider } from 'canvaskit-wasm';
import type { Color, Point, Size } from '#design/scene';
import { DEFAULT_FONT_FAMILY, fontManager } from '#design/text';
import { releasing } from '#platform/drawing';
import { FrameCache } from '../core/FrameCache';

export interface CanvasTextLook {
  readonly color: Color;
  /** 11 when absent. */
  readonly size?: number;
  readonly weight?: 400 | 600;
  /** A longer text ends with "…". */
  readonly maxWidth?: number;
}

/** Single lines in the font of the interface, each set once. Nothing shows until the font has come. */
export class CanvasTexts {
  readonly #drawing: CanvasKit;
  readonly #provider: TypefaceFontProvider;
  readonly #lines = new FrameCache<string, Paragraph>({ maxWeight: 1000, release: (line) => line.delete() });

  constructor(drawing: CanvasKit, provider: TypefaceFontProvider) {
    this.#drawing = drawing;
    this.#provider = provider;
  }

  measure(text: string, look: CanvasTextLook): Size {
    const line = this.#line(text, look);
    return { width: line.getLongestLine(), height: line.getHeight() };
  }

  /** With its top left corner at the point. */
  draw(canvas: Canvas, text: string, { x, y }: Point, look: CanvasTextLook): void {
    canvas.drawParagraph(this.#line(text, look), x, y);
  }

  endFrame(): void {
    this.#lines.endFrame();
  }

  clear(): void {
    this.#lines.clear();
  }

  #line(text: string, look: CanvasTextLook): Paragraph {
    const { color, size = 11, weight = 400, maxWidth = 1e6 } = look;
    const key = [size, weight, Math.floor(maxWidth), color.r, color.g, color.b, color.a, text].join('\0');
    return this.#lines.get(key, fontManager.generation(), () => this.#setLine(text, { color, size, weight, maxWidth }));
  }

  #setLine(text: string, { color, size, weight, maxWidth }: Required<CanvasTextLook>): Paragraph {
    const { ParagraphBuilder, ParagraphStyle, FontWeight, Color4f } = this.#drawing;
    return releasing((own) => {
      const style = new ParagraphStyle({
        maxLines: 1,
        ellipsis: '…',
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
      const builder = own(ParagraphBuilder.MakeFromFontProvider(style, this.#provider));
      builder.addText(text);
      const line = builder.build();
      line.layout(Math.max(1, maxWidth));
      return line;
    });
  }
}

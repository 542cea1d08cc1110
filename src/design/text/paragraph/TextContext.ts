import type { CanvasKit, Paint, TypefaceFontProvider } from 'canvaskit-wasm';
import type { ColorSpace } from '#design/scene';

/** What text is set with. */
export interface TextContext {
  readonly drawing: CanvasKit;
  /** null until there are fonts. */
  readonly fontProvider: TypefaceFontProvider | null;
  /** The one that the whole text shows, for parts of it that are set alone. */
  readonly writtenLanguage?: string | null;
}

export interface TextLook {
  /** The colour of characters that have none of their own; black when absent. */
  readonly color?: Float32Array;
  /** The document's, from which the colours of characters come. */
  readonly documentColorSpace?: ColorSpace;
  /** Half of what a line is higher than its letters lies above them, unless this is false. */
  readonly halfLeading?: boolean;
  /** Fills all characters, in place of their colours. */
  readonly foregroundPaint?: Paint;
}

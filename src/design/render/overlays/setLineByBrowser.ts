import type { CanvasKit, Image, Paragraph } from 'canvaskit-wasm';
import { findCanvasRefusal } from '#basics';
import { colorToHexAlpha, resolveTextDirection } from '#design/scene';
import { DEFAULT_FONT_FAMILY } from '#design/text';
import { premultiplied } from '../paints/premultiplied';
import type { CanvasTextLook } from './CanvasTexts';

/** A line as a picture. The browser has letters of the device that the drawing library never sees. */
export interface PictureOfLine {
  readonly image: Image;
  readonly width: number;
  /** Pixels of the picture for each of the line. */
  readonly scale: number;
}

/** Letters may reach this far out of their line. */
export const linePadding = 4;

/** Sets a line where the drawing library's fonts lack letters; undefined where it has them all, and where no browser shows what it has drawn. */
export function setLineByBrowser(
  drawing: CanvasKit,
  line: Paragraph,
  text: string,
  { color, size, weight, maxWidth }: Required<CanvasTextLook>,
): PictureOfLine | undefined {
  if (typeof OffscreenCanvas === 'undefined' || !line.unresolvedCodepoints().length) return undefined;
  if (findCanvasRefusal('offscreen')) return undefined;
  const scale = 2 * Math.max(1, Math.ceil(globalThis.devicePixelRatio ?? 1));
  const font = `${weight} ${size}px ${DEFAULT_FONT_FAMILY}, sans-serif`;
  const pen = new OffscreenCanvas(1, 1).getContext('2d');
  if (!pen) return undefined;
  pen.font = font;
  const fitting = shorten(text, (part) => pen.measureText(part).width <= maxWidth);
  const width = Math.ceil(pen.measureText(fitting).width);

  pen.canvas.width = (width + 2 * linePadding) * scale;
  pen.canvas.height = (Math.ceil(line.getHeight()) + 2 * linePadding) * scale;
  pen.scale(scale, scale);
  pen.font = font;
  pen.textAlign = 'left';
  pen.direction = resolveTextDirection({ text, textDirection: 'AUTO' }) === 'RTL' ? 'rtl' : 'ltr';
  pen.fillStyle = colorToHexAlpha(color);
  pen.fillText(fitting, linePadding, linePadding + line.getAlphabeticBaseline());
  const { data, width: columns, height } = pen.getImageData(0, 0, pen.canvas.width, pen.canvas.height);
  const { AlphaType, ColorType, ColorSpace } = drawing;
  const form = { alphaType: AlphaType.Unpremul, colorType: ColorType.RGBA_8888, colorSpace: ColorSpace.SRGB };
  const image = premultiplied(drawing, drawing.MakeImage({ ...form, width: columns, height }, data, 4 * columns));
  return image ? { image, width, scale } : undefined;
}

function shorten(text: string, fits: (part: string) => boolean): string {
  if (fits(text)) return text;
  const letters = [...text];
  while (letters.length && !fits(`${letters.join('')}…`)) letters.pop();
  return `${letters.join('')}…`;
}

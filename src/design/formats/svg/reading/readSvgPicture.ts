import { type Affine, base64ToBytes, joinAffines, readImageHeader, scaling, translation } from '#basics';
import { designLimits, type Rect } from '#design/scene';
import { type PreservedSvgElement, rememberByElement } from '#svg';
import { hashImageBytes } from '../../fig/images/imageBytes';
import { leadingNumber } from './SvgPresentation';
import { fitViewBox } from './svgViewport';

/** A photo, or whatever else consists of pixels, that an `image` element has in itself. */
export interface SvgPicture {
  readonly file: Uint8Array;
  readonly hash: string;
  /** From a square of one, which it fills, to the element's coordinates. */
  readonly place: Affine;
  /** The part of the element that shows it. */
  readonly shown: Rect;
}

export const readSvgPicture = rememberByElement(({ attrs }: PreservedSvgElement): SvgPicture | undefined => {
  const [, text] = /^data:image\/[\w.+-]+;base64,(.*)$/s.exec(attrs.href ?? attrs['xlink:href'] ?? '') ?? [];
  const file = text && base64ToBytes(text.replace(/\s/g, ''), designLimits.fileBytes);
  if (!file) return undefined;
  const own = readImageHeader(file);
  const lengthOf = (name: string) => leadingNumber(attrs[name]);
  const { x, y, width, height } = {
    x: lengthOf('x') ?? 0,
    y: lengthOf('y') ?? 0,
    width: lengthOf('width') ?? own.width,
    height: lengthOf('height') ?? own.height,
  };
  const fitted = joinAffines(translation(x, y), fitViewBox(own, { width, height }, attrs.preserveAspectRatio));
  const place = joinAffines(fitted, scaling(own.width, own.height));
  const [across, , , down, left, top] = place;
  const start = { x: Math.max(x, left), y: Math.max(y, top) };
  const end = { x: Math.min(x + width, left + across), y: Math.min(y + height, top + down) };
  const shown = { ...start, width: end.x - start.x, height: end.y - start.y };
  return shown.width > 0 && shown.height > 0 ? { file, hash: hashImageBytes(file), place, shown } : undefined;
});

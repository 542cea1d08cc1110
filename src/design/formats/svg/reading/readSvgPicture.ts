import { type Affine, base64ToBytes, joinAffines, readImageHeader, scaling, translation } from '#basics';
import { designLimits, type Rect, type Size } from '#design/scene';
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

/** Reads the pictures of one document, each file once, in however many sizes it shows. */
export function createPictureReader() {
  const files = new Map<string, PictureFile | undefined>();
  return rememberByElement(({ attrs }: PreservedSvgElement) => {
    const address = attrs.href ?? attrs['xlink:href'] ?? '';
    if (!files.has(address)) files.set(address, readFile(address));
    const picture = files.get(address);
    return picture && placePicture(picture, attrs);
  });
}

interface PictureFile extends Pick<SvgPicture, 'file' | 'hash'> {
  readonly own: Size;
}

/** Nothing for a broken picture, of which browsers show nothing either. */
function readFile(address: string): PictureFile | undefined {
  const [, text] = /^data:image\/[\w.+-]+;base64,(.*)$/s.exec(address) ?? [];
  const file = text && base64ToBytes(text.replace(/\s/g, ''), designLimits.fileBytes);
  try {
    return file ? { file, own: readImageHeader(file), hash: hashImageBytes(file) } : undefined;
  } catch {
    return undefined;
  }
}

function placePicture({ own, ...picture }: PictureFile, attrs: PreservedSvgElement['attrs']): SvgPicture | undefined {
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
  return shown.width > 0 && shown.height > 0 ? { ...picture, place, shown } : undefined;
}

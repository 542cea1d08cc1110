import {
  checkCanvasReading,
  decodePicture,
  findPictureTurn,
  type IncomingPicture,
  readIncomingPicture,
  withoutPictureNotes,
  writeCanvas,
} from '#basics';
import { isPictureSize, type PictureRoom, shrunkPictureSide } from '#design/formats';
import type { Size } from '#design/scene';

/**
 * A picture as designs keep it, and its size; fails for one that can't be decoded. It doesn't tell where it was taken, and a photo that the camera
 * only marked as turned becomes one that is: other programs may show it lying or upside down. One that is too large is made smaller.
 */
export async function readPictureFile(file: Blob, room: PictureRoom): Promise<Size & { readonly bytes: Uint8Array }> {
  const incoming = await readIncomingPicture(file);
  const { bytes, mime, width, height } = incoming;
  const isSmall = Math.max(width, height) <= leastSide;
  const fits = width * height <= room.asItIs.pixels && bytes.length <= room.asItIs.bytes;
  if (!isPictureSize(incoming) || !(fits || isSmall)) return shrinkPicture(incoming, room);
  const { picture } = await decode(incoming, Number.POSITIVE_INFINITY);
  try {
    const size = { width: picture.width, height: picture.height };
    return {
      ...size,
      bytes: findPictureTurn(bytes) ? await drawnAnew(picture, size, mime) : withoutPictureNotes(bytes),
    };
  } finally {
    picture.close();
  }
}

/** A picture below this size would only lose. What a design has no room for then, it refuses. */
const leastSide = 1024;

const decode = (incoming: IncomingPicture, longestSide: number) =>
  decodePicture(incoming, longestSide).catch(() => {
    throw new Error('Не удалось декодировать изображение. Проверьте файл.');
  });

async function shrinkPicture(incoming: IncomingPicture, { asItIs, smaller }: PictureRoom) {
  const longest = Math.max(incoming.width, incoming.height);
  const pixels = incoming.width * incoming.height;
  let side = Math.min(longest, shrunkPictureSide);
  /** Pixels and bytes become fewer about as the area does. */
  const fewer = (count: number) => count * (side / longest) ** 2;
  const shrinkTo = (share: number) => {
    side = Math.max(leastSide, side * Math.min(0.95, Math.sqrt(share)));
  };
  if (fewer(pixels) > asItIs.pixels) shrinkTo(smaller.pixels / fewer(pixels));
  // A PNG that surely stays too large takes seconds to write.
  if (fewer(incoming.bytes.length) > 2 * asItIs.bytes) shrinkTo((1.5 * smaller.bytes) / fewer(incoming.bytes.length));
  const { picture, width, height } = await decode(incoming, side);
  try {
    for (;;) {
      const scale = Math.min(1, side / longest);
      const size = { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
      const bytes = await drawnAnew(picture, size, incoming.mime);
      if (bytes.length <= asItIs.bytes || side <= leastSide) return { ...size, bytes };
      shrinkTo((0.9 * smaller.bytes) / bytes.length);
    }
  } finally {
    picture.close();
  }
}

async function drawnAnew(picture: ImageBitmap, { width, height }: Size, type: string): Promise<Uint8Array> {
  checkCanvasReading('offscreen');
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser gives no canvas.');
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, width, height);
  return new Uint8Array(await (await writeCanvas(canvas, type, 0.92)).arrayBuffer());
}

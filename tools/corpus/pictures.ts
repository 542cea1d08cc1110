export interface Size {
  width: number;
  height: number;
}

/** How far two pictures lie apart. */
export interface PictureDifference {
  /** The mean over all pixels and colours, from 0 to 255. */
  mean: number;
  /** The most by which every pixel of an area of 3 × 3 differs, from 0 to 255. Edges smoothed in another way leave none. */
  area: number;
}

export function svgUrl(markup: string): string {
  return `data:image/svg+xml,${encodeURIComponent(markup)}`;
}

export async function loadPicture(url: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = url;
  await picture.decode();
  return picture;
}

export async function comparePictures(
  url: string,
  otherUrl: string,
  { width, height }: Size,
  ground?: string,
): Promise<PictureDifference> {
  const [pixels, others] = await Promise.all([url, otherUrl].map((each) => pixelsOf(each, { width, height }, ground)));
  const differences = new Uint8Array(width * height);
  let sum = 0;
  for (let k = 0; k < pixels.length; k++) {
    const difference = Math.abs(pixels[k] - others[k]);
    sum += difference;
    differences[k >> 2] = Math.max(differences[k >> 2], difference);
  }
  let area = 0;
  for (let y = 1; y < height - 1; y++)
    for (let x = 1; x < width - 1; x++) {
      const rows = [y - 1, y, y + 1].map((row) => differences.subarray(row * width + x - 1, row * width + x + 2));
      area = Math.max(area, Math.min(...rows.flatMap((row) => [...row])));
    }
  return { mean: sum / (3 * width * height), area };
}

/** On a coloured ground, where what is transparent differs from black and from white, unless it is another. */
async function pixelsOf(url: string, { width, height }: Size, ground = 'rgb(64 128 192)'): Promise<Uint8ClampedArray> {
  const canvas = new OffscreenCanvas(width, height).getContext('2d');
  if (!canvas) throw new Error('The browser gives no canvas.');
  canvas.fillStyle = ground;
  canvas.fillRect(0, 0, width, height);
  canvas.drawImage(await loadPicture(url), 0, 0, width, height);
  return canvas.getImageData(0, 0, width, height).data;
}

/** A part of a picture as a picture of its own. */
export async function cutPicture(
  url: string,
  { x, y, width, height }: Size & { x: number; y: number },
): Promise<string> {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  canvas.getContext('2d')?.drawImage(await loadPicture(url), -x, -y);
  return canvas.toDataURL();
}

/** How much the SVG pictures in two elements differ, on average over all pixels: 0 for the same picture, 1 for black and white. */
export async function pictureDifference(a: Element, b: Element): Promise<number> {
  const [pixels, others] = await Promise.all([a, b].map(pixelsOf));
  return pixels.reduce((sum, value, k) => sum + Math.abs(value - others[k]), 0) / pixels.length / 255;
}

async function pixelsOf(element: Element): Promise<Uint8ClampedArray> {
  const image = new Image();
  const svg = new XMLSerializer().serializeToString(element.querySelector('svg') ?? element);
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const canvas = new OffscreenCanvas(512, 512).getContext('2d');
  if (!canvas) throw new Error('The browser gives no canvas.');
  canvas.drawImage(image, 0, 0, 512, 512);
  return canvas.getImageData(0, 0, 512, 512).data;
}

/** Draws an SVG document, and gives the colours at points of it: a digit from 0 to 5 for each channel, and "?" for what shines through. */
export async function svgPixels(
  svg: string,
  ...points: readonly (readonly [x: number, y: number])[]
): Promise<string[]> {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const canvas = new OffscreenCanvas(image.width, image.height);
  const context = canvas.getContext('2d');
  context?.drawImage(image, 0, 0);
  return points.map(([x, y]) => {
    const [r = 0, g = 0, b = 0, a = 0] = context?.getImageData(x, y, 1, 1).data ?? [];
    return a < 8 ? 'none' : [r, g, b].map((each) => Math.round(each / 51)).join('') + (a < 250 ? '?' : '');
  });
}

/** Each is hidden by some extensions alone: one that belongs to the page's elements, and one that doesn't. */
type CanvasKind = 'element' | 'offscreen';

/** Fails where a file that is written from a canvas of this kind would hold nothing but stripes or one colour. */
export function checkCanvasReading(kind: CanvasKind): void {
  const refusal = findCanvasRefusal(kind);
  if (refusal) throw new Error(refusal);
}

/** What to tell people whose browser hands out made-up pixels in place of what a canvas holds, so that nobody is recognised by them. */
export function findCanvasRefusal(kind: CanvasKind): string | undefined {
  return readsTruly(kind)
    ? undefined
    : 'Браузер подменяет содержимое холста, чтобы вас не распознали. Разрешите этой странице читать холст или откройте её в другом браузере.';
}

function readsTruly(kind: CanvasKind): boolean {
  const context =
    kind === 'element'
      ? document.createElement('canvas').getContext('2d')
      : globalThis.OffscreenCanvas && new OffscreenCanvas(colors.length, 1).getContext('2d');
  // What is missing here is told where it is needed.
  if (!context) return true;
  for (const [x, color] of colors.entries()) {
    context.fillStyle = `rgb(${color})`;
    context.fillRect(x, 0, 1, 1);
  }
  const { data } = context.getImageData(0, 0, colors.length, 1);
  return colors.every((color, x) => color.every((channel, k) => Math.abs(data[4 * x + k] - channel) <= unseenNoise));
}

/** Other browsers only add a little to some pixels, which no eye can tell. */
const unseenNoise = 4;

const colors = [
  [255, 0, 0],
  [0, 255, 0],
  [0, 0, 255],
  [18, 52, 86],
];

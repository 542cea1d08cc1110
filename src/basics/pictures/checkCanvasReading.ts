/** Fails where a file that is written from a canvas would hold nothing but stripes. */
export function checkCanvasReading(): void {
  const refusal = findCanvasRefusal();
  if (refusal) throw new Error(refusal);
}

/** What to tell people whose browser hands out made-up pixels in place of what a canvas holds, so that nobody is recognised by them. */
export function findCanvasRefusal(): string | undefined {
  return readsTruly()
    ? undefined
    : 'Браузер подменяет содержимое холста, чтобы вас не распознали. Разрешите этой странице читать холст или откройте её в другом браузере.';
}

function readsTruly(): boolean {
  const context = globalThis.OffscreenCanvas && new OffscreenCanvas(colors.length, 1).getContext('2d');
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

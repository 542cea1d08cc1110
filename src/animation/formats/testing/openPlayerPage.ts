import { createRequire } from 'node:module';
import type { LottiePlayer } from 'lottie-web';
import { chromium } from 'playwright';

/** How far a player's frame is from the studio's own. */
export interface FrameDifference {
  /** The mean over all pixels and colours, from 0 to 255. */
  mean: number;
  /** The most by which every pixel of an area of 3 × 3 differs, from 0 to 255. Edges smoothed in another way leave none. */
  area: number;
}

export interface PlayerPage {
  /** The frame of a Lottie document as lottie-web draws it, beside the studio's SVG. */
  compareLottieWeb(svg: string, document: string, frame: number): Promise<FrameDifference>;
  /** The document as lottie-web holds it while it plays. */
  saveFromLottieWeb(document: string): Promise<string>;
  /** Pixels of the C++ player beside the studio's SVG. */
  comparePixels(svg: string, pixels: Uint8Array): Promise<FrameDifference>;
  close(): Promise<void>;
}

/** A browser that draws what players show on the same coloured ground and compares it. */
export async function openPlayerPage(): Promise<PlayerPage> {
  const { CHROMIUM } = process.env;
  const browser = await chromium.launch(CHROMIUM ? { executablePath: CHROMIUM } : {});
  const page = await browser.newPage();
  await page.addScriptTag({ path: createRequire(import.meta.url).resolve('lottie-web') });
  return {
    compareLottieWeb: (svg, document, frame) => page.evaluate(compareFrame, { svg, document, frame }),
    saveFromLottieWeb: (document) => page.evaluate(playedDocument, document),
    comparePixels: (svg, pixels) =>
      page.evaluate(compareFrame, { svg, pixels: Buffer.from(pixels).toString('base64') }),
    close: () => browser.close(),
  };
}

function playedDocument(document: string): string {
  const { lottie } = window as unknown as { lottie: LottiePlayer }; // the script that the page has loaded
  const animationData = JSON.parse(document);
  lottie.loadAnimation({ container: window.document.createElement('div'), renderer: 'svg', animationData }).destroy();
  return JSON.stringify(animationData);
}

type PlayedFrame = { svg: string } & ({ document: string; frame: number } | { pixels: string });

/** Runs in the page, and so brings all that it needs. */
async function compareFrame(played: PlayedFrame): Promise<FrameDifference> {
  const ground = [64, 128, 192];

  async function drawSvg(svg: string): Promise<ImageData> {
    const image = new Image();
    image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    await image.decode();
    const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d');
    if (!canvas) throw new Error('The browser gives no canvas.');
    canvas.fillStyle = `rgb(${ground})`;
    canvas.fillRect(0, 0, image.width, image.height);
    canvas.drawImage(image, 0, 0);
    return canvas.getImageData(0, 0, image.width, image.height);
  }

  function playLottie(document: string, frame: number, { width, height }: ImageData): Promise<ImageData> {
    const { lottie } = window as unknown as { lottie: LottiePlayer }; // the script that the page has loaded
    const container = window.document.createElement('div');
    const player = lottie.loadAnimation({
      container,
      renderer: 'svg',
      autoplay: false,
      animationData: JSON.parse(document),
    });
    player.goToAndStop(frame, true);
    const svg = container.querySelector('svg');
    if (!svg) throw new Error('lottie-web has drawn nothing.');
    svg.setAttribute('width', `${width}`);
    svg.setAttribute('height', `${height}`);
    svg.removeAttribute('style');
    const text = new XMLSerializer().serializeToString(svg);
    player.destroy();
    return drawSvg(text);
  }

  /** Blue, green, red and opacity, each colour multiplied by the opacity. */
  function onGround(pixels: string): Uint8ClampedArray {
    const bytes = Uint8Array.from(atob(pixels), (letter) => letter.charCodeAt(0));
    return Uint8ClampedArray.from(bytes, (_, k) => {
      const pixel = k - (k % 4);
      const channel = k % 4;
      return channel === 3 ? 255 : bytes[pixel + 2 - channel] + ground[channel] * (1 - bytes[pixel + 3] / 255);
    });
  }

  const own = await drawSvg(played.svg);
  const others =
    'pixels' in played ? onGround(played.pixels) : (await playLottie(played.document, played.frame, own)).data;
  const { width, height, data } = own;
  const differences = new Float32Array(width * height);
  let sum = 0;
  for (let pixel = 0; pixel < differences.length; pixel++)
    for (let channel = 0; channel < 3; channel++) {
      const difference = Math.abs(data[pixel * 4 + channel] - others[pixel * 4 + channel]);
      sum += difference;
      differences[pixel] = Math.max(differences[pixel], difference);
    }
  let area = 0;
  for (let y = 1; y < height - 1; y++)
    for (let x = 1; x < width - 1; x++) {
      let least = 255;
      for (let k = 0; k < 9 && least > area; k++)
        least = Math.min(least, differences[(y + Math.floor(k / 3) - 1) * width + x + (k % 3) - 1]);
      area = Math.max(area, least);
    }
  return { mean: sum / (3 * width * height), area };
}

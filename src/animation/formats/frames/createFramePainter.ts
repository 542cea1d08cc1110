import { type AnimationProject, evaluateScene, sceneToSvgDocument } from '#animation/document';
import { createPictureTidier } from './createPictureTidier';
import { loadSvgPicture } from './loadSvgPicture';
import { withOpaqueBackground } from './withOpaqueBackground';

/** Draws a frame of a list over the whole canvas, on its ground and not on what was there before. Nobody else draws on the canvas. */
export type FramePainter = (context: CanvasRenderingContext2D, frame: number) => Promise<void>;

/**
 * Draws the frames at `times`, which are asked for in their order. Several at once are read as one tall picture:
 * a browser holds on to each picture for long, and thousands of them make it slow. Where the project is transparent its `ground` shows;
 * with "none" the canvas stays transparent there.
 */
export function createFramePainter(
  project: AnimationProject,
  times: number[],
  ground: 'white' | 'none' = 'white',
): FramePainter {
  const { id, width, height } = project;
  const scene = evaluateScene(ground === 'white' ? withOpaqueBackground(project) : project);
  const tidyUp = createPictureTidier();
  let sheet: { picture: HTMLImageElement; markup: string; start: number; end: number } | undefined;

  async function loadSheet(start: number) {
    let end = start;
    let markup = '';
    do {
      const place = end - start;
      const frame = sceneToSvgDocument(scene, times[end], { namespace: `${id}-${place}` });
      markup += `<g transform="translate(0 ${place * height})">${frame}</g>`;
      end++;
    } while (end < Math.min(times.length, start + mostFrames) && markup.length < enoughMarkup);
    const isLone = end === start + 1;
    // Nothing has moved since the last frame, and what takes long to make can take much longer to draw.
    if (isLone && sheet?.markup === markup) return { ...sheet, start, end };
    const size = `width="${width}" height="${(end - start) * height}"`;
    tidyUp(markup.length);
    const picture = await loadSvgPicture(`<svg xmlns="http://www.w3.org/2000/svg" ${size}>${markup}</svg>`);
    return { picture, markup: isLone ? markup : '', start, end };
  }

  return async (context, frame) => {
    const shown = sheet?.markup;
    if (!sheet || frame >= sheet.end) sheet = await loadSheet(frame);
    if (shown && sheet.markup === shown) return;
    const { canvas } = context;
    context.clearRect(0, 0, canvas.width, canvas.height);
    if (ground === 'white') {
      context.fillStyle = '#ffffff';
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    const top = (frame - sheet.start) * height;
    context.drawImage(sheet.picture, 0, top, width, height, 0, 0, width, height);
    // What a codec adds to an odd side repeats the last pixels, so that the picture itself stays sharp.
    const [right, below] = [canvas.width - width, canvas.height - height];
    if (right > 0) context.drawImage(canvas, width - 1, 0, 1, height, width, 0, right, height);
    if (below > 0) context.drawImage(canvas, 0, height - 1, canvas.width, 1, 0, height, canvas.width, below);
  };
}

const mostFrames = 16;
/** Characters from which on another frame would make the page wait. */
const enoughMarkup = 50_000;

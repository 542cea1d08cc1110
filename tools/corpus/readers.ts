import lottie from 'lottie-web';
import { createProject, evaluateScene, sceneToSvgDocument } from '#animation/document';
import { importLottie, importSvg } from '#animation/formats';
import { loadPicture, type PictureDifference, type Size, svgUrl } from './pictures';
import { readAep } from './readAep';
import { readFig } from './readFig';

/** An imported file, ready to be drawn. */
export interface ImportedScene {
  size: Size;
  /** What draws the file itself, for comparison, and the frames to compare. */
  reference: string;
  frames: number[];
  /** In a few words, what it became. */
  outcome: string;
  /** Addresses of pictures: the studio's and the reference's. */
  draw(frame: number): string;
  drawReference(frame: number): string;
  /** The first page of a design, as large as fits into the size. */
  drawThumbnail?(size: Size): Promise<Thumbnail>;
  /** Layers that aren't drawn as their file has their outline. */
  compareOutlines?(): Promise<({ from: string } & PictureDifference)[]>;
}

export interface Thumbnail {
  /** A PNG in Base64. */
  content: string;
  /** The colour below all layers, which newer files leave out of their own pictures. */
  ground: string;
}

/** By the ending of a file's name. */
export const readers: Record<string, (bytes: Uint8Array<ArrayBuffer>, list?: string) => Promise<ImportedScene>> = {
  aep: readAep,
  fig: readFig,
  svg: readSvg,
  json: readLottie,
  tgs: readLottie,
};

async function readSvg(bytes: Uint8Array<ArrayBuffer>): Promise<ImportedScene> {
  const text = new TextDecoder().decode(bytes);
  const project = { ...createProject(), background: 'transparent' };
  const { layers, compositions } = importSvg(text, project);
  const scene = evaluateScene({ ...project, layers, compositions });
  const original = svgUrl(text);
  const { naturalWidth, naturalHeight } = await loadPicture(original);
  const zoom = Math.max(1, Math.round(400 / Math.max(naturalWidth, naturalHeight)));
  const size = { width: naturalWidth * zoom, height: naturalHeight * zoom };
  return {
    size,
    reference: 'browser',
    frames: [0],
    outcome: layers[0].svg ? 'one picture' : `${layers.length} layers`,
    draw: () => svgUrl(fittedPart(sceneToSvgDocument(scene, 0), size)),
    drawReference: () => original,
  };
}

/** The part of the canvas that fitted artwork fills, at another size. */
function fittedPart(markup: string, { width, height }: Size): string {
  const scale = Math.min(512 / width, 512 / height) * 0.85;
  const [partWidth, partHeight] = [width * scale, height * scale];
  const viewBox = `${(512 - partWidth) / 2} ${(512 - partHeight) / 2} ${partWidth} ${partHeight}`;
  return markup.replace(
    /width="512" height="512" viewBox="[^"]*"/,
    `width="${width}" height="${height}" viewBox="${viewBox}"`,
  );
}

async function readLottie(bytes: Uint8Array<ArrayBuffer>): Promise<ImportedScene> {
  const { project, errors } = importLottie(bytes);
  if (!project) throw new Error(errors.join(' '));
  const scene = evaluateScene(project);
  const { width, height, fps, duration } = project;
  const last = Math.round(duration * fps) - 1;
  const document = JSON.parse(new TextDecoder().decode(bytes[0] === 0x1f ? await unpack(bytes) : bytes));
  return {
    size: { width, height },
    reference: 'lottie-web',
    frames: [0, 0.25, 0.5, 0.75, 1].map((share) => Math.round(last * share)),
    outcome: `${project.layers.length} layers`,
    draw: (frame) => svgUrl(sceneToSvgDocument(scene, frame / fps)),
    drawReference: (frame) => svgUrl(playLottie(document, frame, { width, height })),
  };
}

async function unpack(bytes: Uint8Array<ArrayBuffer>): Promise<ArrayBuffer> {
  return new Response(new Blob([bytes]).stream().pipeThrough(new DecompressionStream('gzip'))).arrayBuffer();
}

/** The markup of one frame as lottie-web draws it. */
function playLottie(animation: object, frame: number, { width, height }: Size): string {
  const container = document.createElement('div');
  const animationData = structuredClone(animation); // the player writes into it
  const player = lottie.loadAnimation({ container, renderer: 'svg', autoplay: false, animationData });
  player.goToAndStop(frame, true);
  const [svg] = container.children;
  svg.setAttribute('width', `${width}`);
  svg.setAttribute('height', `${height}`);
  svg.removeAttribute('style');
  const markup = new XMLSerializer().serializeToString(svg);
  player.destroy();
  return markup;
}

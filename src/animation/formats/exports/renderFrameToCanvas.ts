import { type AnimationProject, evaluateScene, type Scene, sceneToSvgDocument } from '#animation/document';

/** One frame in the project's own size. Give the canvas no size once you are done with it, so that its memory is free at once. */
export async function renderFrameToCanvas(
  source: Scene | AnimationProject,
  time: number,
  background = false,
): Promise<HTMLCanvasElement> {
  const scene = 'at' in source ? source : evaluateScene(source);
  const picture = await framePicture(scene, time, background);
  const canvas = document.createElement('canvas');
  canvas.width = scene.project.width;
  canvas.height = scene.project.height;
  canvas.getContext('2d')?.drawImage(picture, 0, 0);
  return canvas;
}

/** Draws one frame over the whole canvas. Where the frame is transparent, it is white and not what was there before. */
export async function drawOpaqueFrame(context: CanvasRenderingContext2D, scene: Scene, time: number): Promise<void> {
  const picture = await framePicture(scene, time, true);
  const { width, height } = context.canvas;
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, width, height);
  context.drawImage(picture, 0, 0, width, height);
}

/** An address that holds the picture itself is read many times faster than one of a blob. */
async function framePicture(scene: Scene, time: number, background: boolean): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(sceneToSvgDocument(scene, time, { background }))}`;
  await picture.decode();
  return picture;
}

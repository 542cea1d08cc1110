import { type AnimationProject, evaluateScene, type Scene, sceneToSvgDocument } from '#animation/document';
import { loadSvgPicture } from './loadSvgPicture';

/** One frame in the project's own size. Give the canvas no size once you are done with it, so that its memory is free at once. */
export async function renderFrameToCanvas(
  source: Scene | AnimationProject,
  time: number,
  background = false,
): Promise<HTMLCanvasElement> {
  const scene = 'at' in source ? source : evaluateScene(source);
  const picture = await loadSvgPicture(sceneToSvgDocument(scene, time, { background }));
  const { width, height } = scene.project;
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  canvas.getContext('2d')?.drawImage(picture, 0, 0);
  return canvas;
}

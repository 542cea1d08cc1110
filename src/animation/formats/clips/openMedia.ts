import { type AnimationProject, createProject } from '#animation/document';
import { fileTitle } from '#platform';
import { importImageLayer } from '../pictures/importImageLayer';
import { importClip } from './importClip';

/** A picture as a new project of its own size. */
export async function openPicture(file: File): Promise<AnimationProject> {
  const project = createProject(fileTitle(file));
  const layer = await importImageLayer(file, project);
  return fillCanvas({ ...project, layers: [layer] }, layer.image ?? layer);
}

/** A short video as a new project of its own size, rate and duration. */
export async function openVideo(file: File): Promise<AnimationProject> {
  const project = createProject(fileTitle(file));
  const view = await importClip([file], { view: project, project, time: 0, fps: 24 });
  const [clip = project] = view.compositions ?? [];
  return fillCanvas({ ...view, fps: clip.fps, duration: clip.duration }, clip);
}

function fillCanvas(project: AnimationProject, { width, height }: { width: number; height: number }): AnimationProject {
  const canvas = { width: Math.max(smallestSide, width), height: Math.max(smallestSide, height) };
  const place = { x: canvas.width / 2, y: canvas.height / 2, width, height, outPoint: project.duration };
  return { ...project, ...canvas, layers: project.layers.map((layer) => ({ ...layer, ...place })) };
}

/** Of a project's canvas. */
const smallestSide = 16;

import { type AnimationProject, createProject, withLayerEnd } from '#animation/document';
import { fileTitle } from '#platform';
import { importImageLayer } from '../pictures/importImageLayer';
import { importVideo, leastFps } from './importVideo';

/** A picture as a new project of its own size. */
export async function openPicture(file: File): Promise<AnimationProject> {
  const project = createProject(fileTitle(file));
  const layer = await importImageLayer(file, project);
  return fillCanvas({ ...project, layers: [layer] }, layer.image ?? layer);
}

/**
 * A short video as a new project of its own size and duration. The project's rate shows each of the video's frames equally long, and is high enough for
 * whatever moves over a slow one. `notify` hears what the video lost to fit into a project.
 */
export async function openVideo(file: File, notify: (text: string) => void): Promise<AnimationProject> {
  const project = createProject(fileTitle(file));
  const view = await importVideo(file, { view: project, project, time: 0 }, notify);
  const [clip = project] = view.compositions ?? [];
  return fillCanvas({ ...view, fps: clip.fps * Math.ceil(leastFps / clip.fps), duration: clip.duration }, clip);
}

function fillCanvas(project: AnimationProject, { width, height }: { width: number; height: number }): AnimationProject {
  const canvas = { width: Math.max(smallestSide, width), height: Math.max(smallestSide, height) };
  const place = { x: canvas.width / 2, y: canvas.height / 2, width, height };
  // What the file leaves transparent stays so.
  return {
    ...project,
    ...canvas,
    background: 'transparent',
    layers: project.layers.map((layer) => withLayerEnd({ ...layer, ...place }, project.duration, project)),
  };
}

/** The shortest side that a project's canvas can have. */
const smallestSide = 16;

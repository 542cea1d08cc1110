import {
  type AnimationProject,
  type EmbeddedImage,
  isIntegerWithin,
  listAllLayers,
  projectLimits,
  utf8Length,
} from '#animation/document';
import { recognizeFile } from '#platform';
import { embedPicture } from '../pictures/embedPicture';
import { buildFrameSequenceComposition, mostFrames, mostSeconds } from './buildFrameSequenceComposition';
import type { ClipFrame } from './ClipFrame';
import { readVideoFrames } from './video/readVideoFrames';

interface ClipPlace {
  /** The edited composition as a project. */
  view: AnimationProject;
  /** The whole project, which has to hold the frames. */
  project: AnimationProject;
  /** Where the clip begins, in seconds. */
  time: number;
  fps: number;
  signal?: AbortSignal;
  onProgress?(done: number, count: number): void;
}

/** The view with the frames of a video, or of numbered pictures, as a new composition and an instance of it on top. */
export async function importClip(files: readonly File[], place: ClipPlace): Promise<AnimationProject> {
  const { view, project, time, fps, signal = new AbortController().signal, onProgress } = place;
  if (!files.length || !isIntegerWithin(fps, 1, 60)) throw new Error('Проверьте количество кадров и частоту.');
  // Each frame becomes a layer, and so does the instance.
  const room = Math.min(mostFrames, mostSeconds * fps, projectLimits.layers - 1 - listAllLayers(project).length);
  const isVideo = files.length === 1 && (await recognizeFile(files[0])) === 'video';
  const frames: EmbeddedImage[] = [];
  let size = utf8Length(JSON.stringify(project));
  const source = isVideo ? readVideoFrames(files[0], fps, signal) : readNumberedPictures(files);
  for await (const { image, count } of source) {
    signal.throwIfAborted();
    if (count > room) throw new Error('Слишком много кадров. Сократите клип или уменьшите частоту видео.');
    size += image.source.length;
    if (size > projectLimits.bytes)
      throw new Error('Клип не помещается в проект 8 МБ. Уменьшите частоту, размер или число кадров.');
    frames.push(image);
    onProgress?.(frames.length, count);
  }
  return buildFrameSequenceComposition(view, files[0].name.replace(/\.[^.]*$/, ''), frames, fps, time);
}

/** The pictures in the order of the numbers in their names: frame2 comes before frame10. */
async function* readNumberedPictures(files: readonly File[]): AsyncGenerator<ClipFrame> {
  const { compare } = new Intl.Collator('en', { numeric: true });
  for (const file of files.toSorted((a, b) => compare(a.name, b.name)))
    yield { image: await embedPicture(file), count: files.length };
}

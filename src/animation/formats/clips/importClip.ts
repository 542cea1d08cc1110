import {
  type AnimationProject,
  type EmbeddedImage,
  listAllLayers,
  projectLimits,
  projectSize,
  storeCompositionView,
  withoutLeftGroups,
  withoutUnusedClips,
  withRoom,
} from '#animation/document';
import { isIntegerWithin } from '#basics';
import { fileTitle, recognizeFile } from '#platform';
import { embedPicture } from '../pictures/embedPicture';
import { buildFrameSequenceComposition, mostFrames, mostSeconds } from './buildFrameSequenceComposition';
import type { ClipFrame } from './ClipFrame';
import { ClipTooLongError } from './ClipTooLongError';
import { readVideoFrames } from './video/readVideoFrames';

export interface ClipPlace {
  /** The edited composition as a project. */
  view: AnimationProject;
  /** The whole project, which has to hold the frames. */
  project: AnimationProject;
  /** Where the clip begins, in seconds. */
  time: number;
  fps: number;
  signal?: AbortSignal;
  /** Hears a few times a second of how much is read. */
  onProgress?(done: number, count: number): void;
}

/** The view with the frames of a video, or of numbered pictures, as a new composition and an instance of it on top. */
export async function importClip(files: readonly File[], place: ClipPlace): Promise<AnimationProject> {
  const { view, time, fps, signal = new AbortController().signal, onProgress } = place;
  if (!files.length || !isIntegerWithin(fps, 1, 60)) throw new Error('Проверьте количество кадров и частоту.');
  const editedId = place.project.compositions?.find(({ layers }) => layers === view.layers)?.id ?? null;
  const project = withRoom(
    withoutUnusedClips(place.project, ({ id }) => id === editedId),
    editedId,
  );
  const kept = withoutLeftGroups(project, editedId);
  // Each frame becomes a layer, and so does the instance.
  const left = projectLimits.layers - 1 - listAllLayers(kept).length;
  if (left <= 0) throw new Error(noRoom);
  const roomAlone = Math.min(mostFrames, mostSeconds * fps);
  const room = Math.min(roomAlone, left);
  const isVideo = files.length === 1 && (await recognizeFile(files[0])) !== 'picture';
  const frames: EmbeddedImage[] = [];
  const ownSize = projectSize(kept);
  /** Refuses a clip of `count` frames, of which so many would fit, or would if the project held nothing else. */
  const refuse = (message: string, count: number, fitting: number, fittingAlone: number): never => {
    const rateFor = (frames: number) => Math.min(fps - 1, Math.floor((fps * frames) / count));
    if (rateFor(fitting) < 1 && rateFor(fittingAlone) >= 1) throw new Error(noRoom);
    throw new ClipTooLongError(message, rateFor(fitting));
  };
  /** Refuses a clip of `count` frames whose first ones make the project so large. */
  const checkSize = (size: number, count: number) => {
    if (size <= projectLimits.bytes) return;
    const fittingIn = (bytes: number) => (bytes * frames.length) / (size - ownSize);
    refuse(
      'Клип не помещается в проект 8 МБ. Уменьшите частоту, размер или число кадров.',
      count,
      fittingIn(projectLimits.bytes - ownSize),
      fittingIn(projectLimits.bytes),
    );
  };
  let size = ownSize;
  let reportedAt = -Infinity;
  const source = isVideo ? readVideoFrames(files[0], fps, signal) : readNumberedPictures(files);
  for await (const { image, count } of source) {
    signal.throwIfAborted();
    if (count > room)
      refuse(
        `Кадров в клипе: ${count}, а поместится ${room}. Сократите клип или уменьшите частоту видео.`,
        count,
        room,
        roomAlone,
      );
    frames.push(image);
    size += image.source.length;
    checkSize(size, count);
    if (performance.now() - reportedAt < 200 && frames.length < count) continue;
    reportedAt = performance.now();
    onProgress?.(frames.length, count);
  }
  const roomy = { ...view, ...(project.compositions && { compositions: project.compositions }) };
  const next = buildFrameSequenceComposition(roomy, fileTitle(files[0]), frames, fps, time);
  // Each frame lies in a layer, which takes some room too.
  const stored = storeCompositionView(project, next, editedId);
  checkSize(projectSize(withoutLeftGroups(stored, editedId)), frames.length);
  return next;
}

const noRoom = 'В проекте нет места для кадров клипа. Удалите лишние слои.';

/** The pictures in the order of the numbers in their names: frame2 comes before frame10. */
async function* readNumberedPictures(files: readonly File[]): AsyncGenerator<ClipFrame> {
  const { compare } = new Intl.Collator('en', { numeric: true });
  for (const file of files.toSorted((a, b) => compare(a.name, b.name)))
    yield { image: await embedPicture(file), count: files.length };
}

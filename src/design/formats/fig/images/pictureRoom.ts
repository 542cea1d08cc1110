import { findImageHeader } from '#basics';
import { designLimits, type SceneGraph } from '#design/scene';
import { estimateFile } from '../saving/fileSize';
import { shrunkPictureSide, validateImageBudget } from './imageLimits';
import { usedImages } from './usedImages';

/** Pixels, and bytes of a file. */
interface Room {
  readonly pixels: number;
  readonly bytes: number;
}

/** What each new picture may take of a design. One that fits stays as it is, others are made smaller still, so that later ones find room. */
export interface PictureRoom {
  readonly asItIs: Room;
  readonly smaller: Room;
}

/** The room for files that come together, of which broken ones and drawings take none. A design that the cloud can't take any more has that of its file on the device. */
export async function pictureRoom(graph: SceneGraph, files: readonly Blob[]): Promise<PictureRoom> {
  const { allPicturePixels, cloudBytes, fileBytes } = designLimits;
  const { packed } = estimateFile(graph);
  const left: Room = {
    pixels: allPicturePixels - validateImageBudget(usedImages(graph).values()),
    bytes: Math.max(0, (packed < cloudBytes ? cloudBytes : fileBytes) - packed),
  };
  const needed = (await Promise.all(files.map(neededRoom))).filter(({ pixels }) => pixels);
  const shareOf = (kind: keyof Room) => {
    const isEnough = needed.reduce((sum, each) => sum + each[kind], 0) <= left[kind];
    return isEnough ? left[kind] : left[kind] / needed.length;
  };
  const parts = needed.length + 1;
  return {
    asItIs: { pixels: shareOf('pixels'), bytes: shareOf('bytes') },
    smaller: { pixels: left.pixels / parts, bytes: left.bytes / parts },
  };
}

/** Of a picture that is no larger than designs keep them; nothing for another file. */
async function neededRoom(file: Blob): Promise<Room> {
  const header = (await headerIn(file.slice(0, usualStart))) ?? (await headerIn(file));
  if (!header) return { pixels: 0, bytes: 0 };
  const { width, height } = header;
  const share = Math.min(1, shrunkPictureSide / Math.max(1, width, height)) ** 2;
  return { pixels: width * height * share, bytes: file.size * share };
}

/** Cameras write notes and a small picture before the size. */
const usualStart = 256 * 1024;

async function headerIn(part: Blob) {
  const bytes = new Uint8Array(await part.arrayBuffer());
  try {
    return findImageHeader(bytes);
  } catch {
    return undefined;
  }
}

import type { EmbeddedImage } from '#animation/document';

/** A picture to be written as a file. */
export interface PictureTask {
  picture: ImageBitmap;
  /** Of the whole picture, where less of it was decoded. */
  size?: { width: number; height: number };
  /** "image/jpeg" or the like. */
  type: string;
  /** 0 to 1. */
  quality: number;
  /** A picture that is larger is written smaller. */
  longestSide?: number;
  mostBytes?: number;
}

/** What the page asks of the worker that writes pictures. Many may ask at once. */
export type PictureRequest = 'start' | (PictureTask & { id: number });

/** Each task gets one, by its id: nothing when the picture is too large however small it is written. */
export type PictureReply = { id: number } & ({ image: EmbeddedImage | undefined } | { error: string });

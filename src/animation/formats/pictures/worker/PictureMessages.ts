import type { EmbeddedImage } from '#animation/document';

/** What the page asks of the worker that writes pictures. */
export interface PictureRequest {
  picture: ImageBitmap;
  /** "image/jpeg" or the like. */
  type: string;
  /** 0 to 1. */
  quality: number;
  /** A picture that is larger is written smaller. */
  longestSide?: number;
  mostBytes?: number;
}

/** Nothing when the picture is too large however small it is written. */
export type PictureReply = { image: EmbeddedImage | undefined } | { error: string };

import type { EmbeddedImage } from '#animation/document';

/** One frame on its way into the project, and how many there will be. */
export interface ClipFrame {
  image: EmbeddedImage;
  count: number;
}

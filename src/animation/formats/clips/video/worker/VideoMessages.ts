import type { ClipFrame } from '../../ClipFrame';

/** The first message opens a video; each further one asks for the next frame. */
export type VideoRequest = { file: File; fps: number } | 'next';

export type VideoReply =
  | ClipFrame
  | 'done'
  /** The decoder doesn't know the file; the browser's player may. */
  | 'unknown'
  | { error: string };

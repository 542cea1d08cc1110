import type { AnimationProject } from '#animation/document';
import type { estimateStickerSize } from '../estimateStickerSize';
import type { exportTgs, StickerOptions } from '../exportTgs';

/** What the page asks of the worker that checks and writes stickers. One message, so that prepared paths still lead to the very layers of the project. */
export interface StickerRequest {
  task: keyof StickerResults;
  project: AnimationProject;
  options: StickerOptions;
}

export interface StickerResults {
  estimate: ReturnType<typeof estimateStickerSize>;
  export: ReturnType<typeof exportTgs>;
}

export type StickerReply = { result: StickerResults[keyof StickerResults] } | { error: string };

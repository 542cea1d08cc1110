import { gzip } from 'pako';
import { reasonOf } from '../../reasonOf';
import { estimateStickerSize } from '../estimateStickerSize';
import { exportTgs } from '../exportTgs';
import type { StickerReply, StickerRequest } from './StickerMessages';

/** Packs tighter than the studio does elsewhere, with what only stickers need. */
export function answerStickerRequest({ task, project, options }: StickerRequest): StickerReply {
  try {
    return {
      result:
        task === 'estimate' ? estimateStickerSize(project, options.prepared, gzip) : exportTgs(project, options, gzip),
    };
  } catch (failure) {
    return { error: reasonOf(failure) };
  }
}

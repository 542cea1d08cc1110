import { reasonOf } from '../../reasonOf';
import { estimateStickerSize } from '../estimateStickerSize';
import { exportTgs } from '../exportTgs';
import type { StickerReply, StickerRequest } from './StickerMessages';

export function answerStickerRequest({ task, project, options }: StickerRequest): StickerReply {
  try {
    return {
      result: task === 'estimate' ? estimateStickerSize(project, options.prepared) : exportTgs(project, options),
    };
  } catch (failure) {
    return { error: reasonOf(failure) };
  }
}

import { reasonOf } from '../../reasonOf';
import { estimateStickerSize } from '../estimateStickerSize';
import { exportTgs } from '../exportTgs';
import type { StickerReply, StickerRequest } from './StickerMessages';

addEventListener('message', ({ data }: MessageEvent<StickerRequest>) => postMessage(answer(data)));

function answer({ task, project, options }: StickerRequest): StickerReply {
  try {
    return {
      result: task === 'estimate' ? estimateStickerSize(project, options.prepared) : exportTgs(project, options),
    };
  } catch (failure) {
    return { error: reasonOf(failure) };
  }
}

import { checkFinishedFile, compressFigDataSync, type FigPackage } from '../compressFigDataSync';

/** What the worker answers: the finished file, or why it can't be saved. */
export type ArchiveReply = { file: Uint8Array } | { error: string };

addEventListener('message', ({ data }: MessageEvent<FigPackage>) => {
  const reply = answer(data);
  postMessage(reply, { transfer: 'file' in reply ? [reply.file.buffer] : [] });
});

function answer(parts: FigPackage): ArchiveReply {
  try {
    const file = compressFigDataSync(parts);
    checkFinishedFile(file);
    return { file };
  } catch (failure) {
    return { error: failure instanceof Error ? failure.message : String(failure) };
  }
}

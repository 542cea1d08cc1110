/*
 * Answers each message with the report for its project, computed on the worker's own thread;
 * whoever started the worker ends it.
 */
import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../paths/PreparedVectorPaths';
import { estimateStickerSize } from './estimateStickerSize';

interface EstimateRequest {
  project: AnimationProject;
  prepared?: PreparedVectorPaths;
}

addEventListener('message', ({ data: { project, prepared } }: MessageEvent<EstimateRequest>) =>
  postMessage(estimateStickerSize(project, prepared)),
);

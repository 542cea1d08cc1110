/*
 * Gives the content of an exported file: makeExportFile looks up the maker for the format and
 * passes it the whole job. Each maker takes from the job what it needs, such as progress and
 * signal for video, the time for a single picture, or the source project for a project file.
 */
import { type AnimationProject, projectToSvg } from '#animation/document';
import { exportPng } from '../frames/exportPng';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { writeLottie } from '../lottie/writeLottie';
import { askStickerWorker } from '../stickers/worker/askStickerWorker';
import { exportNativeMp4, hasNativeMp4 } from '../video/exportNativeMp4';
import type { ExportFormat } from './exportFormats';
import { exportVideo } from './exportVideo';

/** What is exported. */
export interface ExportSource {
  /** The edited composition as a project. */
  project: AnimationProject;
  /** The whole project, which only a project file holds. */
  sourceProject: AnimationProject;
  /** The frame that a picture shows, in seconds. */
  time: number;
}

export interface ExportJob extends ExportSource {
  fileName: string;
  optimize: boolean;
  /**
   * The tgs and lottie makers take it; the others ignore it.
   */
  prepared?: PreparedVectorPaths;
  onProgress(share: number): void;
  signal: AbortSignal;
}

/** The content of the file; nothing when the host shell has already saved it. */
export async function makeExportFile(format: ExportFormat, job: ExportJob): Promise<BlobPart | undefined> {
  return makers[format](job);
}

/**
 * The Record over ExportFormat has the compiler ask for a maker for each format. The table may
 * stand below the function that uses it, since it is read at the call, after the module has
 * loaded.
 */
const makers: Record<ExportFormat, (job: ExportJob) => BlobPart | Promise<BlobPart | undefined>> = {
  async tgs({ project, optimize, prepared, signal }) {
    const options = { optimize, ...(prepared && { prepared }) };
    return (await askStickerWorker('export', project, options, signal)).bytes;
  },
  async mp4({ project, fileName, onProgress, signal }) {
    if (!hasNativeMp4()) return exportVideo(project, 'mp4', onProgress, signal);
    await exportNativeMp4(project, fileName, onProgress, signal);
    return undefined;
  },
  webm: ({ project, onProgress, signal }) => exportVideo(project, 'webm', onProgress, signal),
  gif: ({ project, onProgress, signal }) => exportVideo(project, 'gif', onProgress, signal),
  lottie: ({ project, optimize, prepared }) => JSON.stringify(writeLottie(project, optimize ? 3 : 6, prepared)),
  svg: ({ project, time }) => projectToSvg(project, time),
  png: ({ project, time }) => exportPng(project, time),
  // Writes sourceProject, since project would keep just the edited composition.
  project: ({ sourceProject }) => JSON.stringify(sourceProject, null, 2),
};

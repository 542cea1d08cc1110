/*
 * Holds one row per export format: its texts and icon, how its file is named and typed, an
 * optional check and the maker of its content. The check comes first, and the outlines that it
 * prepared can come back to make in the job, which saves preparing them twice. The keys of the
 * table are also the type ExportFormat, so a new row is a new format.
 */
import type { Icon } from '@phosphor-icons/react';
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { BracketsCurlyIcon } from '@phosphor-icons/react/dist/csr/BracketsCurly';
import { FileIcon } from '@phosphor-icons/react/dist/csr/File';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { GifIcon } from '@phosphor-icons/react/dist/csr/Gif';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { MonitorPlayIcon } from '@phosphor-icons/react/dist/csr/MonitorPlay';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { type AnimationProject, heldInRanges, projectToSvg } from '#animation/document';
import { jsonFileText } from '#platform';
import { exportPng } from '../frames/exportPng';
import { fadeAsWhole } from '../lottie/fadeAsWhole';
import { writeLottie } from '../lottie/writeLottie';
import { askStickerWorker } from '../stickers/worker/askStickerWorker';
import { svgFileText } from '../svg/svgFileText';
import { exportNativeMp4, hasNativeMp4 } from '../video/exportNativeMp4';
import { videoSize } from '../video/videoSize';
import { checkEncoder } from './checks/checkEncoder';
import { checkLottie } from './checks/checkLottie';
import { checkSticker } from './checks/checkSticker';
import type { CheckWork, FormatCheck } from './checks/FormatCheck';
import type { ExportJob } from './ExportJob';
import { exportVideo } from './exportVideo';

/**
 * The shape that each row must have. make gets the whole job and takes from it what it needs; a
 * maker that takes no signal runs to its end after a cancel, and createExporter then drops the
 * content.
 */
interface FormatRow {
  label: string;
  description: string;
  icon: Icon;
  /** What follows the point in the file's name. */
  extension: string;
  /**
   * Becomes the type of the Blob that createExporter saves.
   */
  mimeType: string;
  /** The file's width and height; the project's own when absent. */
  sizeOf?(project: AnimationProject): { width: number; height: number };
  /** Holds outlines, of which those that nobody sees may be left out. */
  isVector?: boolean;
  /** What people should know before; nothing stands in the way of a format without it. */
  check?(project: AnimationProject, work: CheckWork): FormatCheck | Promise<FormatCheck>;
  /** The content of the file; nothing when the host shell has already saved it. */
  make(job: ExportJob): BlobPart | Promise<BlobPart | undefined>;
}

/**
 * satisfies checks the rows but keeps their exact keys, which a plain annotation with string keys
 * would lose, and ExportFormat is built from them. The order of the rows counts too, since an
 * object keeps such keys in the order in which they are written.
 */
const rows = {
  tgs: {
    label: 'Telegram sticker',
    description: '.TGS · векторный стикер',
    icon: PaperPlaneTiltIcon,
    extension: 'tgs',
    mimeType: 'application/x-tgsticker',
    isVector: true,
    check: checkSticker,
    async make({ project, optimize, prepared, signal }) {
      // Leaves the key out altogether when no outlines were prepared, rather than passing it as
      // undefined.
      const options = { optimize, ...(prepared && { prepared }) };
      return (await askStickerWorker('export', project, options, signal)).bytes;
    },
  },
  mp4: {
    label: 'Видео MP4',
    description: '.MP4 · H.264',
    icon: FilmStripIcon,
    extension: 'mp4',
    mimeType: 'video/mp4',
    // The host shell encodes any size.
    sizeOf: (project) => (hasNativeMp4() ? project : videoSize(project, 'avc')),
    check: (project) => checkEncoder(project, 'mp4'),
    async make({ project, fileName, onProgress, signal }) {
      if (!hasNativeMp4()) return exportVideo(project, 'mp4', onProgress, signal);
      // createExporter takes the undefined below for 'saved': it skips saveBlob and still
      // notifies.
      await exportNativeMp4(project, fileName, onProgress, signal);
      return undefined;
    },
  },
  webm: {
    label: 'Видео WebM',
    description: '.WEBM · VP9 / VP8',
    icon: MonitorPlayIcon,
    extension: 'webm',
    mimeType: 'video/webm',
    check: (project) => checkEncoder(project, 'webm'),
    make: ({ project, onProgress, signal }) => exportVideo(project, 'webm', onProgress, signal),
  },
  gif: {
    label: 'Анимированный GIF',
    description: '.GIF · анимация',
    icon: GifIcon,
    extension: 'gif',
    mimeType: 'image/gif',
    check: (project) => checkEncoder(project, 'gif'),
    make: ({ project, onProgress, signal }) => exportVideo(project, 'gif', onProgress, signal),
  },
  lottie: {
    label: 'Lottie JSON',
    description: '.JSON · для сайтов и приложений',
    icon: BracketsCurlyIcon,
    extension: 'json',
    mimeType: 'application/json',
    isVector: true,
    check: checkLottie,
    // fadeAsWhole works on the finished Lottie object, so it has to come before the text is made.
    // All of this runs in one go, without signal or progress.
    make: ({ project, optimize, prepared }) =>
      JSON.stringify(fadeAsWhole(writeLottie(project, optimize ? 3 : 6, prepared))),
  },
  svg: {
    label: 'Вектор SVG',
    description: '.SVG · текущий кадр',
    icon: BezierCurveIcon,
    extension: 'svg',
    mimeType: 'image/svg+xml',
    // Designs name masks after ids.
    make: ({ project, time }) => svgFileText(projectToSvg(project, time, { namespace: 'layer' })),
  },
  png: {
    label: 'Изображение PNG',
    description: '.PNG · текущий кадр',
    icon: ImageIcon,
    extension: 'png',
    mimeType: 'image/png',
    // Like svg, this draws the one frame at the job's time, which the other rows ignore.
    make: ({ project, time }) => exportPng(project, time),
  },
  project: {
    label: 'Файл проекта',
    description: '.VUX.JSON · редактируемая копия',
    icon: FileIcon,
    extension: 'vux.json',
    mimeType: 'application/json',
    // Takes sourceProject, since project is just the edited composition. The text is made from
    // what heldInRanges returns, not from the source itself.
    make: ({ sourceProject }) => jsonFileText(heldInRanges(sourceProject)),
  },
} satisfies Record<string, FormatRow>;

/**
 * Follows the table, so after a new row a Record over ExportFormat elsewhere stops compiling until
 * it has the new key.
 */
export type ExportFormat = keyof typeof rows;

/** Everything that a project can be saved as, in the order in which it is offered. */
export const exportFormats: Readonly<Record<ExportFormat, FormatRow>> = rows;

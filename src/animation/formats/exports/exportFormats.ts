export type ExportFormat = 'tgs' | 'mp4' | 'webm' | 'gif' | 'lottie' | 'svg' | 'png' | 'project';

export interface ExportFormatRow {
  id: ExportFormat;
  label: string;
  description: string;
  /** What follows the point in the file's name. */
  extension: string;
  mimeType: string;
}

/** Everything that a project can be saved as, in the order in which it is offered. */
export const exportFormats: readonly ExportFormatRow[] = [
  {
    id: 'tgs',
    label: 'Telegram sticker',
    description: '.TGS · векторный стикер',
    extension: 'tgs',
    mimeType: 'application/x-tgsticker',
  },
  { id: 'mp4', label: 'Видео MP4', description: '.MP4 · H.264', extension: 'mp4', mimeType: 'video/mp4' },
  { id: 'webm', label: 'Видео WebM', description: '.WEBM · VP9 / VP8', extension: 'webm', mimeType: 'video/webm' },
  { id: 'gif', label: 'Анимированный GIF', description: '.GIF · анимация', extension: 'gif', mimeType: 'image/gif' },
  {
    id: 'lottie',
    label: 'Lottie JSON',
    description: '.JSON · для сайтов и приложений',
    extension: 'json',
    mimeType: 'application/json',
  },
  {
    id: 'svg',
    label: 'Вектор SVG',
    description: '.SVG · текущий кадр',
    extension: 'svg',
    mimeType: 'image/svg+xml',
  },
  {
    id: 'png',
    label: 'Изображение PNG',
    description: '.PNG · текущий кадр',
    extension: 'png',
    mimeType: 'image/png',
  },
  {
    id: 'project',
    label: 'Файл проекта',
    description: '.VUX.JSON · редактируемая копия',
    extension: 'vux.json',
    mimeType: 'application/json',
  },
];

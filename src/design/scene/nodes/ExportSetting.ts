/**
 * The formats and scale of an export; the format type follows the list.
 */
export const EXPORT_FORMATS = ['png', 'jpg', 'webp', 'svg', 'pdf', 'pptx'] as const;

export type ExportFormat = (typeof EXPORT_FORMATS)[number];

export interface ExportSetting {
  readonly scale: number;
  readonly format: ExportFormat;
}

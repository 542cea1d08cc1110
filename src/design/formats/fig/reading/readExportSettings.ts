/*
 * Turns a layer's export entries into pairs of scale and format. A list that the studio saved in
 * the record's metadata wins outright, and the file's own entries are read only without one.
 */
import { clampExportScale, type ExportFormat, type ExportSetting, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../schema/FigRecords';
import { readRecordMetadata } from './readRecordMetadata';

/** Films and moving pictures are left out, and sizes in pixels count as the layer's own. */
export function readExportSettings(record: Fig.NodeChange): readonly ExportSetting[] {
  const remembered = readRecordMetadata(record, NodeMetadataKeys.exportSettings);
  // An empty remembered list counts too, being truthy: the layer then has no exports, whatever the
  // file's entries say.
  if (remembered) return remembered;
  return (record.exportSettings ?? []).flatMap(({ imageType = 'PNG', constraint }) => {
    const format = formats[imageType];
    const isScaled = constraint?.type === 'CONTENT_SCALE' && Number.isFinite(constraint.value);
    // flatMap joins the lists, so an entry whose type has no row in the table below vanishes
    // without leaving a gap.
    return format ? [{ scale: isScaled ? clampExportScale(constraint.value) : 1, format }] : [];
  });
}

const formats: { readonly [Type in Fig.ImageType]?: ExportFormat } = {
  PNG: 'png',
  JPEG: 'jpg',
  SVG: 'svg',
  PDF: 'pdf',
};

import type { DesignNode } from '#design/scene';
import { pickFields } from '../../records/recordFields';
import type * as Fig from '../../schema/FigRecords';
import { keptRawFields } from './keptRawFields';

const fontFields = ['fontName', 'fontVersion', 'lineHeight', 'letterSpacing'] as const;
const boundFontFields = ['fontFamily', 'lineHeight', 'letterSpacing'];

/**
 * Files say these in more ways than the studio: in percent of the font's size, or by the font's full name. That stays whatever is typed, and instances
 * with another size count on it.
 */
export function keptFontFields(node: DesignNode): Pick<Fig.NodeChange, (typeof fontFields)[number]> {
  if (node.source.id === null || boundFontFields.some((field) => node.boundVariables[field])) return {};
  return pickFields(keptRawFields(node) as Fig.NodeChange, fontFields); // kept as it was read
}

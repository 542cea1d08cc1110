import {
  type DesignNode,
  formerText,
  type NodeChanges,
  type NodeField,
  placeAtTextSize,
  TEXT_CONTENT_KEYS,
} from '#design/scene';
import { estimateTextSize } from './estimateTextSize';
import { getTextMeasurer } from './textMeasurer';

/** What else changes on a text that follows its letters. */
export function recomputeTextAutoSize(node: DesignNode, changes: NodeChanges): NodeChanges {
  const touches = (fields: ReadonlySet<string>) => Object.keys(changes).some((field) => fields.has(field));
  if (node.type !== 'TEXT' || node.textPathData || !touches(sizeFields)) return {};
  const changed: DesignNode = Object.assign({ ...node }, changes);
  if (changed.textAutoResize !== 'HEIGHT' && changed.textAutoResize !== 'WIDTH_AND_HEIGHT') return {};
  const maxWidth = changed.textAutoResize === 'HEIGHT' ? changed.width : undefined;
  const former = formerText(node, changes, maxWidth === undefined ? ['width', 'height'] : ['height']);
  const { width, height } = former ?? getTextMeasurer()?.(changed, maxWidth) ?? estimateTextSize(changed, maxWidth);
  const size = {
    ...(maxWidth === undefined && touches(widthFields) && width > 0 && { width }),
    ...(height > 0 && { height }),
  };
  const place = size.width === undefined ? {} : placeAtTextSize(changed, size);
  return { derivedLayout: null, derivedTextGlyphs: former?.derivedTextGlyphs ?? null, ...place, ...size };
}

const widthFields: ReadonlySet<string> = new Set<NodeField>([...TEXT_CONTENT_KEYS, 'textCase', 'textAutoResize']);
const sizeFields: ReadonlySet<string> = new Set<NodeField>([
  ...TEXT_CONTENT_KEYS,
  'textCase',
  'leadingTrim',
  'lineHeight',
  'textAutoResize',
  'width',
  'maxLines',
]);

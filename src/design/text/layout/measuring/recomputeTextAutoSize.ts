import {
  type DesignNode,
  letteredText,
  type NodeChanges,
  type NodeField,
  placeAtTextSize,
  TEXT_CONTENT_KEYS,
} from '#design/scene';
import { UNBOUNDED_WIDTH } from '../../paragraph/textLimits';
import { estimateTextSize } from './estimateTextSize';
import { getTextMeasurer } from './textMeasurer';

/** What else changes on a text that follows its letters. Only in an auto layout it `isHeldBack` by its greatest width. */
export function recomputeTextAutoSize(node: DesignNode, changes: NodeChanges, isHeldBack = true): NodeChanges {
  const touches = (fields: ReadonlySet<string>) => Object.keys(changes).some((field) => fields.has(field));
  if (node.type !== 'TEXT' || node.textPathData || !touches(sizeFields)) return {};
  const changed: DesignNode = Object.assign({ ...node }, changes);
  const lettered = letteredText(node, changes);
  const unbroken = !lettered && changes.width === undefined && unbrokenWidth(node, changed);
  if (unbroken) return { ...recomputeTextAutoSize(node, { ...changes, width: unbroken }, isHeldBack), width: unbroken };
  if (changed.textAutoResize !== 'HEIGHT' && changed.textAutoResize !== 'WIDTH_AND_HEIGHT') return {};
  const hugsLetters = changed.textAutoResize === 'WIDTH_AND_HEIGHT';
  const ownLimit = changed.maxWidth && !isHeldBack ? UNBOUNDED_WIDTH : undefined;
  const maxWidth = hugsLetters ? ownLimit : changed.width;
  const { width, height } = lettered ?? getTextMeasurer()?.(changed, maxWidth) ?? estimateTextSize(changed, maxWidth);
  const size = {
    ...(hugsLetters && touches(widthFields) && width > 0 && { width }),
    ...(height > 0 && { height }),
  };
  const place = size.width === undefined ? {} : placeAtTextSize(changed, size);
  return { derivedLayout: null, ...(!lettered && { derivedTextGlyphs: null }), ...place, ...size };
}

/** For a text that no longer grows with its lines, which its file may have a little narrower than they are here: they would begin to break. */
function unbrokenWidth(node: DesignNode, changed: DesignNode): number {
  const hugging = 'WIDTH_AND_HEIGHT';
  if (node.textAutoResize !== hugging || changed.textAutoResize === hugging) return 0;
  const width = getTextMeasurer()?.({ ...changed, textAutoResize: hugging })?.width ?? 0;
  return width > changed.width ? width : 0;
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
  'maxWidth',
]);

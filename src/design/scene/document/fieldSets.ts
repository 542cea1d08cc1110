import type { NodeField } from '../nodes/DesignNode';

/** What the words of a text and their widths follow from. */
export const TEXT_CONTENT_KEYS = [
  'text',
  'fontSize',
  'fontFamily',
  'fontWeight',
  'italic',
  'letterSpacing',
  'styleRuns',
  'fontVariations',
  'fontFeatures',
  'textParagraphs',
  'listSpacing',
  'paragraphSpacing',
  'paragraphIndent',
  'hangingList',
] as const satisfies readonly NodeField[];

/** Texts that agree on these measure the same. */
export const TEXT_LAYOUT_KEYS = [
  ...TEXT_CONTENT_KEYS,
  'lineHeight',
  'textCase',
  'textDirection',
  'textAlignHorizontal',
  'textAlignVertical',
] as const satisfies readonly NodeField[];

/** What the letters of a text and their places follow from. */
export const GLYPH_AFFECTING_KEYS: ReadonlySet<string> = new Set(TEXT_LAYOUT_KEYS);

/** What the recorded drawing of a text follows from. */
export const TEXT_PICTURE_KEYS: ReadonlySet<string> = new Set([
  ...TEXT_LAYOUT_KEYS,
  'textDecoration',
  'fills',
  'width',
  'height',
]);

/** What asks for a new measurement of a text besides its letters. */
export const TEXT_AUTOSIZE_KEYS: ReadonlySet<string> = new Set<NodeField>([
  'width',
  'height',
  'textAutoResize',
  'maxLines',
]);

/** What a shared text style says. */
export const TEXT_STYLE_KEYS: ReadonlySet<string> = new Set<NodeField>([
  'fontFamily',
  'fontWeight',
  'italic',
  'fontSize',
  'lineHeight',
  'letterSpacing',
  'textDecoration',
  'textCase',
  'fontFeatures',
]);

/** What the places of nodes follow from. */
export const LAYOUT_AFFECTING_KEYS: ReadonlySet<string> = new Set<NodeField>([
  'x',
  'y',
  'rotation',
  'flipX',
  'flipY',
  'width',
  'height',
  'layoutMode',
  'layoutDirection',
  'itemSpacing',
  'counterAxisSpacing',
  'paddingLeft',
  'paddingRight',
  'paddingTop',
  'paddingBottom',
  'primaryAxisAlign',
  'counterAxisAlign',
  'counterAxisAlignContent',
  'layoutWrap',
  'primaryAxisSizing',
  'counterAxisSizing',
  'layoutPositioning',
  'layoutGrow',
  'layoutAlignSelf',
  'strokesIncludedInLayout',
  'horizontalConstraint',
  'verticalConstraint',
  'gridTemplateColumns',
  'gridTemplateRows',
  'gridColumnGap',
  'gridRowGap',
  'gridPosition',
  'minWidth',
  'maxWidth',
  'minHeight',
  'maxHeight',
  'targetAspectRatio',
]);

/**
 * A readonly tree of plain data, in which text and elements mix as children.
 */
export interface PreservedSvgElement {
  readonly tag: string;
  readonly attrs: Readonly<Record<string, string>>;
  readonly children: readonly (PreservedSvgElement | string)[];
}

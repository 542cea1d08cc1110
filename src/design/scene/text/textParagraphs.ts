import { clamp } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import { changedPart } from './changedPart';
import type { ListType, TextParagraph } from './TextParagraph';

export const MAX_LIST_INDENT = 5;

/** What a paragraph can say in place of its text. */
export const PARAGRAPH_SPACING_KEYS = ['listSpacing', 'paragraphSpacing', 'paragraphIndent'] as const;

export type ParagraphSpacingKey = (typeof PARAGRAPH_SPACING_KEYS)[number];

/** The characters of each line, without its line break. There is at least one line. */
export function splitLines(text: string): { start: number; end: number }[] {
  let start = 0;
  return text.split('\n').map(({ length }) => {
    const line = { start, end: start + length };
    start = line.end + 1;
    return line;
  });
}

/** The line that the place between two characters lies in. */
export function paragraphIndexAt(text: string, offset: number): number {
  return lineCount(text.slice(0, Math.max(0, offset))) - 1;
}

export function getParagraph(paragraphs: readonly TextParagraph[], index: number): TextParagraph {
  return paragraphs[index] ?? plainParagraph;
}

const plainParagraph: TextParagraph = Object.freeze({ listType: 'NONE', indentation: 0 });

/** The paragraph's own value, or else its text's. */
export function paragraphValue(
  node: Pick<DesignNode, 'textParagraphs' | ParagraphSpacingKey>,
  index: number,
  key: ParagraphSpacingKey,
): number {
  return getParagraph(node.textParagraphs, index)[key] ?? node[key];
}

export function hasParagraphSpacing(paragraph: TextParagraph): boolean {
  return PARAGRAPH_SPACING_KEYS.some((key) => paragraph[key] !== undefined);
}

export function hasListParagraphs({ textParagraphs }: Pick<DesignNode, 'textParagraphs'>): boolean {
  return textParagraphs.some(({ listType }) => listType !== 'NONE');
}

/** A copy with another value of the field, or without the field where the value is undefined. */
export function withField<Item extends object, Field extends keyof Item>(
  record: Item,
  field: Field,
  value: Item[Field] | undefined,
): Item {
  const copy = { ...record };
  if (value === undefined) delete copy[field];
  else copy[field] = value;
  return copy;
}

export function setListType(paragraph: TextParagraph, listType: ListType): TextParagraph {
  return { ...paragraph, listType, indentation: listType === 'NONE' ? 0 : clampLevel(paragraph.indentation, 1) };
}

export function setListIndent(paragraph: TextParagraph, level: number): TextParagraph {
  return { ...paragraph, indentation: clampLevel(level, paragraph.listType === 'NONE' ? 0 : 1) };
}

function clampLevel(level: number, lowest: number): number {
  return clamp(Math.round(level), lowest, MAX_LIST_INDENT);
}

/** Copies of the entries for as many lines, without those at the end that say nothing. */
export function trimTrailingParagraphs(paragraphs: readonly TextParagraph[], lines: number): TextParagraph[] {
  const kept = paragraphs.slice(0, lines);
  return kept.slice(0, kept.findLastIndex(saysSomething) + 1).map((paragraph) => ({ ...paragraph }));
}

function saysSomething(paragraph: TextParagraph): boolean {
  return paragraph.listType !== 'NONE' || paragraph.indentation !== 0 || hasParagraphSpacing(paragraph);
}

/** Changes the paragraphs that a selection touches. One that ends right after a line break doesn't touch the line behind it. */
export function rangeParagraphs(
  paragraphs: readonly TextParagraph[],
  text: string,
  start: number,
  end: number,
  change: (paragraph: TextParagraph) => TextParagraph,
): TextParagraph[] {
  const first = paragraphIndexAt(text, start);
  const last = end > start ? paragraphIndexAt(text, end - 1) : first;
  const lines = lineCount(text);
  const changed = Array.from({ length: lines }, (_, line) => {
    const paragraph = getParagraph(paragraphs, line);
    return line >= first && line <= last ? change(paragraph) : paragraph;
  });
  return trimTrailingParagraphs(changed, lines);
}

/**
 * Keeps the paragraphs with their lines where others take the place of some characters. New lines are like the one in which they begin, and two that
 * are joined like the first. A line that follows whole ones stays as it is.
 */
export function replaceInParagraphs(
  paragraphs: readonly TextParagraph[],
  text: string,
  [start, end]: readonly [start: number, end: number],
  inserted: string,
): TextParagraph[] {
  if (!paragraphs.length) return [];
  const before = text.slice(0, start) + inserted;
  const first = paragraphIndexAt(text, start);
  const last = paragraphIndexAt(text, end);
  const replaced = text.slice(start, end);
  const areWhole = replaced.endsWith('\n') && endsLine(before) && (inserted || replaced !== '\n');
  const remapped = [
    ...Array.from({ length: first }, (_, line) => getParagraph(paragraphs, line)),
    ...Array<TextParagraph>(lineCount(inserted)).fill(getParagraph(paragraphs, first)),
    ...paragraphs.slice(last + 1),
  ];
  const joined = lineCount(before) - 1;
  if (areWhole) remapped[joined] = getParagraph(paragraphs, last);
  return trimTrailingParagraphs(remapped, lineCount(before + text.slice(end)));
}

const endsLine = (text: string) => !text || text.endsWith('\n');

/** The same where only both texts are known. */
export function remapParagraphs(
  paragraphs: readonly TextParagraph[],
  oldText: string,
  newText: string,
): TextParagraph[] {
  const { range, inserted } = changedPart(oldText, newText);
  return replaceInParagraphs(paragraphs, oldText, range, inserted);
}

function lineCount(text: string): number {
  return text.split('\n').length;
}

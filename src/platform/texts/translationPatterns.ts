import type { TranslationEntry } from './TranslationEntry';
import { translationTable } from './translationTable';

/** Recognises a text that was filled with values before it came to be translated. */
export interface TranslationPattern {
  pattern: RegExp;
  /** Names of the placeholders that the groups of `pattern` stand for. */
  tokens: string[];
  template: string;
  entry: TranslationEntry;
}

/** One pattern for each source text with placeholders. The more of a text is fixed, the earlier its pattern is tried. */
export function translationPatterns(): TranslationPattern[] {
  if (patternsOfSize !== translationTable.size) {
    patterns = [...translationTable].flatMap(([template, entry]) => patternOf(template, entry) ?? []);
    patterns.sort((a, b) => fixedLength(b.template) - fixedLength(a.template));
    patternsOfSize = translationTable.size;
  }
  return patterns;
}

export const placeholder = /\{(\w+)\}/g;

let patterns: TranslationPattern[] = [];
let patternsOfSize = 0;

function patternOf(template: string, entry: TranslationEntry): TranslationPattern | undefined {
  const tokens = [...template.matchAll(placeholder)].map(([, name]) => name);
  if (!tokens.length || !fixedLength(template)) return undefined;
  const literals = template.split(/\{\w+\}/).map((text) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'));
  return { pattern: new RegExp(`^${literals.join('([^]+?)')}$`), tokens, template, entry };
}

function fixedLength(template: string): number {
  return template.replace(placeholder, '').trim().length;
}

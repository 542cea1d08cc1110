import { tableContent, translationTable } from './translationTable';

/** Recognises a text that was filled with values before it came to be translated. */
export interface TranslationPattern {
  pattern: RegExp;
  /** Names of the placeholders that the groups of `pattern` stand for. */
  tokens: string[];
  template: string;
  /** In the shown language. */
  text: string;
}

/** One pattern for each source text with placeholders. The more of a text is fixed, the earlier its pattern is tried. */
export function translationPatterns(): TranslationPattern[] {
  if (patternsOf !== tableContent()) {
    patterns = [...translationTable].flatMap(([template, text]) => patternOf(template, text) ?? []);
    patterns.sort((a, b) => fixedLength(b.template) - fixedLength(a.template));
    patternsOf = tableContent();
  }
  return patterns;
}

export const placeholder = /\{(\w+)\}/g;

let patterns: TranslationPattern[] = [];
let patternsOf = -1;

function patternOf(template: string, text: string): TranslationPattern | undefined {
  const tokens = [...template.matchAll(placeholder)].map(([, name]) => name);
  if (!tokens.length || !fixedLength(template)) return undefined;
  const literals = template.split(/\{\w+\}/).map((text) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'));
  return { pattern: new RegExp(`^${literals.join('([^]+?)')}$`), tokens, template, text };
}

function fixedLength(template: string): number {
  return template.replace(placeholder, '').trim().length;
}

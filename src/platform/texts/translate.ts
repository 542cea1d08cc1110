import { getPreferences } from '../preferences/preferencesStore';
import type { TranslationEntry } from './TranslationEntry';
import { placeholder, type TranslationPattern, translationPatterns } from './translationPatterns';
import { translationTable } from './translationTable';

export type TextValues = Record<string, string | number>;

/**
 * An interface text in the current language, looked up by its source text.
 * A text that was made with values, such as a notice still on the screen, is recognised and follows a change of language.
 */
export function translate(text: string | undefined, values?: TextValues): string {
  if (text === undefined) return '';
  const { language } = getPreferences();
  const entry = translationTable.get(text) ?? translationTable.get(normalizeSourceText(text));
  if (!values) {
    if (entry) return withOuterSpaces(entry[language], text);
    const produced = producedTexts.get(text);
    if (produced) return produce(produced.entry, produced.entry[language], produced.values);
    const filled = translateFilledText(normalizeSourceText(text));
    return filled === undefined ? text : withOuterSpaces(filled, text);
  }
  if (!entry) return fillPlaceholders(text, values);
  return produce(entry, withOuterSpaces(entry[language], text), values);
}

/** The text with its placeholders filled; one without a value stays as it is. */
export function fillPlaceholders(text: string, values: TextValues): string {
  return text.replace(placeholder, (whole, name) => (Object.hasOwn(values, name) ? String(values[name]) : whole));
}

/** What was made from an entry and values, so that it can be made again in another language. The oldest are forgotten first. */
const producedTexts = new Map<string, { entry: TranslationEntry; values: TextValues }>();

const mostProducedTexts = 2000;

/** Longer texts are no interface texts, and searching them would take time. */
const longestFilledText = 4096;

function produce(entry: TranslationEntry, template: string, values: TextValues): string {
  const text = fillPlaceholders(template, values);
  if (text === template) return text;
  producedTexts.delete(text);
  producedTexts.set(text, { entry, values });
  if (producedTexts.size > mostProducedTexts) producedTexts.delete(producedTexts.keys().next().value ?? '');
  return text;
}

function translateFilledText(source: string): string | undefined {
  if (source.length > longestFilledText) return undefined;
  for (const pattern of translationPatterns()) {
    const found = pattern.pattern.exec(source);
    if (found) return fillPlaceholders(pattern.entry[getPreferences().language], capturedValues(pattern, found));
  }
  return undefined;
}

function capturedValues({ tokens, template }: TranslationPattern, [, ...parts]: string[]): TextValues {
  const values = Object.fromEntries(tokens.map((name, k) => [name, parts[k]]));
  // The export warning lists effects by name, each of which has its own translation.
  if (template.includes('эти эффекты поддерживаются'))
    values.v1 = values.v1
      .split(', ')
      .map((name) => translate(name))
      .join(', ');
  return values;
}

function normalizeSourceText(text: string): string {
  return text.trim().replace(/\s+/g, ' ');
}

/** Callers write "Действия: " and want the space behind it in every language. */
function withOuterSpaces(result: string, source: string): string {
  return `${source.startsWith(' ') ? ' ' : ''}${result}${source.endsWith(' ') ? ' ' : ''}`;
}

import { placeholder, type TranslationPattern, translationPatterns } from './translationPatterns';
import { shownTexts, translationTable } from './translationTable';

export type TextValues = Record<string, string | number>;

/**
 * An interface text in the current language, looked up by its source text.
 * A text that was made with values, such as a notice still on the screen, is recognised and follows a change of language.
 */
export function translate(text: string | undefined, values?: TextValues): string {
  if (text === undefined) return '';
  if (values) return produce(text, translateSource(text) ?? text, values);
  return shownTexts.get(text) ?? keepShown(text, translateWhole(text));
}

/** The text with its placeholders filled; one without a value stays as it is. */
export function fillPlaceholders(text: string, values: TextValues): string {
  return text.replace(placeholder, (whole, name) => (Object.hasOwn(values, name) ? String(values[name]) : whole));
}

function keepShown(text: string, shown: string): string {
  if (shownTexts.size >= mostKeptTexts) shownTexts.clear();
  shownTexts.set(text, shown);
  return shown;
}

function translateWhole(text: string): string {
  const produced = producedTexts.get(text);
  return (
    translateSource(text) ??
    (produced ? translate(produced.source, produced.values) : (translateFilledText(text) ?? text))
  );
}

function translateSource(text: string): string | undefined {
  const found = translationTable.get(text) ?? translationTable.get(normalizeSourceText(text));
  return found === undefined ? undefined : withOuterSpaces(found, text);
}

/** What was made from a source text and values, so that it can be made again in another language. The oldest are forgotten first. */
const producedTexts = new Map<string, { source: string; values: TextValues }>();

const mostKeptTexts = 2000;

/** Longer texts are no interface texts, and searching them would take time. */
const longestFilledText = 4096;

function produce(source: string, template: string, values: TextValues): string {
  const text = fillPlaceholders(template, values);
  if (text === template) return text;
  producedTexts.delete(text);
  producedTexts.set(text, { source, values });
  if (producedTexts.size > mostKeptTexts) producedTexts.delete(producedTexts.keys().next().value ?? '');
  return text;
}

function translateFilledText(text: string): string | undefined {
  const source = normalizeSourceText(text);
  if (source.length > longestFilledText) return undefined;
  for (const pattern of translationPatterns()) {
    const found = pattern.pattern.exec(source);
    if (found) return withOuterSpaces(fillPlaceholders(pattern.text, capturedValues(pattern, found)), text);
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
  // What a refusal of shared data or a step back is about has a row of its own, too.
  if (/^(?:Некорректная операция совместного проекта|Undo|Redo): /.test(template))
    for (const name of tokens) values[name] = translate(String(values[name]));
  return values;
}

function normalizeSourceText(text: string): string {
  return text.trim().replace(/\s+/g, ' ');
}

/** Callers write "Действия: " and want the space behind it in every language. */
function withOuterSpaces(result: string, source: string): string {
  return `${source.startsWith(' ') ? ' ' : ''}${result}${source.endsWith(' ') ? ' ' : ''}`;
}

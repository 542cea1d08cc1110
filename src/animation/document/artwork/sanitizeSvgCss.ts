import { preservedCssProperties } from '#svg';
import { isSafeCssFilter } from './isSafeCssFilter';
import { isSafeCssValue } from './isSafeCssValue';

/** The rules of a style sheet that artwork may keep, one a line; nothing when any part of the sheet is suspicious. */
export function sanitizeSvgCss(text: string): string {
  const sheet = withoutComments(text);
  if (/[\\@<>]/.test(sheet)) return '';
  const rules = sheet
    .split('}')
    .slice(0, -1)
    .filter((rule) => rule.includes('{'));
  if (rules.length > 512) return '';
  return rules.map(sanitizeRule).filter(Boolean).join('\n');
}

/** The declarations that a style attribute or a rule may keep, as "name:value" joined by ";". */
export function sanitizeCssDeclarations(text: string): string {
  return withoutComments(text).split(';').map(sanitizeDeclaration).filter(Boolean).join(';');
}

function sanitizeRule(rule: string): string {
  const [selector, body] = rule.split('{').slice(-2);
  const trimmed = selector.trim();
  const declarations = sanitizeCssDeclarations(body);
  return trimmed && declarations && isSafeSelector(trimmed) ? `${trimmed}{${declarations}}` : '';
}

/** `:has()` makes styling slow; a comment or `url(` could swallow what follows the selector. */
function isSafeSelector(selector: string): boolean {
  return selector.length <= 500 && !/:has\(|\/\*|url\(/i.test(selector) && closesWhatItOpens(selector);
}

function sanitizeDeclaration(declaration: string): string {
  const colon = declaration.indexOf(':');
  if (colon < 0) return '';
  const written = declaration.slice(0, colon).trim();
  const isCustom = written.startsWith('--') && /^--[a-z_][\w-]{0,125}$/i.test(written);
  const name = isCustom ? written : written.toLowerCase();
  const value = declaration.slice(colon + 1).trim();
  const isSafe =
    (isCustom || preservedCssProperties.has(name)) &&
    value &&
    !/[{}<>@]/.test(value) &&
    isSafeCssValue(value) &&
    (name !== 'filter' || isSafeCssFilter(value)) &&
    closesWhatItOpens(value);
  return isSafe ? `${name}:${value}` : '';
}

/** Whether every string and bracket ends within the text. One left open would reach into the next rule, whose selector could then act as a declaration. */
function closesWhatItOpens(text: string): boolean {
  const awaited: string[] = [];
  let quote = '';
  for (const character of text) {
    if (quote) {
      if ('\n\r\f'.includes(character)) return false;
      if (character === quote) quote = '';
    } else if (character === '"' || character === "'") quote = character;
    else if (character === '(') awaited.push(')');
    else if (character === '[') awaited.push(']');
    else if ((character === ')' || character === ']') && awaited.pop() !== character) return false;
  }
  return !quote && !awaited.length;
}

/** A search by index, because a pattern would try every start of a comment that never ends. */
function withoutComments(text: string): string {
  let kept = '';
  let position = 0;
  for (;;) {
    const start = text.indexOf('/*', position);
    const end = start < 0 ? -1 : text.indexOf('*/', start + 2);
    if (end < 0) return kept + text.slice(position);
    kept += text.slice(position, start);
    position = end + 2;
  }
}

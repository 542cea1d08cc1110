import { preservedCssProperties } from '../artwork/preservedSvgNames';

/**
 * Writes what the document's style sheets say into its elements' own styles, as drawing programs that use classes leave it to browsers.
 * Sheets that say more than that stay, but for what they say of motion, fonts and other media, unless nobody will read them: then as much of them
 * counts as can be told from the elements.
 */
export function inlineStyleSheets(root: Element, { areSheetsRead = true } = {}): void {
  const sheets = Array.from(root.querySelectorAll('style'));
  for (const sheet of sheets)
    if (sheet.textContent?.includes('@'))
      sheet.textContent = readStyleRules(sheet.textContent)
        .map(({ cssText }) => cssText)
        .join('\n');
  const rules = sheets.length
    ? readRules(sheets.map(({ textContent }) => textContent ?? '').join('\n'), areSheetsRead)
    : undefined;
  if (!rules) return;
  const effort = rules.reduce((sum, rule) => sum + rule.effort, 0);
  if (effort * root.querySelectorAll('*').length > mostTests) return;
  const styles = new Map<Element, Declaration[]>();
  let length = 0;
  for (const { selector, declarations } of rules)
    for (const element of [root, ...root.querySelectorAll(selector)]) {
      if (element === root && !root.matches(selector)) continue;
      length += declarations.reduce((sum, { name, value }) => sum + name.length + value.length, 0);
      if (length > mostText) return;
      styles.set(element, [...(styles.get(element) ?? []), ...declarations]);
    }
  for (const [element, declarations] of styles) {
    const textOf = (isImportant: boolean) =>
      declarations.filter((each) => each.isImportant === isImportant).map(({ name, value }) => `${name}:${value}`);
    const own = element.getAttribute('style') ?? '';
    element.setAttribute('style', [...textOf(false), own, ...textOf(true)].filter(Boolean).join(';'));
  }
  for (const sheet of sheets) sheet.remove();
}

/** How many times a rule may be tried on an element, and how many letters may be written, before it takes noticeable time. */
const mostTests = 20_000_000;
const mostText = 1_000_000;

interface Declaration {
  name: string;
  value: string;
  isImportant: boolean;
}

interface Rule {
  selector: string;
  declarations: Declaration[];
  /** How many plain selectors take as long to be tried. */
  effort: number;
}

function readStyleRules(css: string): CSSStyleRule[] {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  return Array.from(sheet.cssRules).filter((rule) => rule instanceof CSSStyleRule);
}

/** The rules by rising weight; nothing when some can't be told from the elements alone. */
function readRules(css: string, areSheetsRead: boolean): Rule[] | undefined {
  if (areSheetsRead && css.includes('--')) return undefined;
  const rules: (Rule & { weight: number })[] = [];
  for (const rule of readStyleRules(css)) {
    const isPlain = !rule.cssRules?.length && plainSelectors.test(rule.selectorText);
    if (!isPlain && areSheetsRead) return undefined;
    if (!isPlain && !quickSelectors.test(rule.selectorText)) continue;
    const declarations = Array.from(rule.style, (name) => ({
      name,
      value: rule.style.getPropertyValue(name),
      isImportant: rule.style.getPropertyPriority(name) === 'important',
    })).filter(({ name }) => preservedCssProperties.has(name) || /^(?:--|marker-)/.test(name));
    for (const selector of isPlain ? rule.selectorText.split(',') : [rule.selectorText])
      rules.push({ selector, declarations, effort: isPlain ? 1 : 50, weight: weightOf(selector) });
  }
  return rules.sort((a, b) => a.weight - b.weight);
}

/** Names of elements, classes and ids. */
const plainSelectors = /^[\w\s.#*>,-]+$/;

/** Also what elements are told by otherwise, but nothing for which a browser would have to look far and wide. */
const quickSelectors = /^(?!.*(?::has\(| of ))[^~]{1,100}$/i;

/** Ids outweigh classes, which outweigh elements. */
function weightOf(selector: string): number {
  const count = (pattern: RegExp) => selector.match(pattern)?.length ?? 0;
  return count(/#/g) * 1_000_000 + count(/[.:[]/g) * 1000 + count(/(?:^|[\s>])[a-z]/gi);
}

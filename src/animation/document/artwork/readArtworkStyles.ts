import type { PreservedSvgElement } from '#svg';
import { type ArtworkStyle, type Declaration, functionsIn, styleOf, variablesIn } from './ArtworkStyle';
import { isLinkName } from './isAllowedSvgAttribute';

interface ArtworkStyles {
  elementCount: number;
  /** How many milliseconds a browser takes to find the rules that apply. */
  matchingTime: number;
  /** What an element says of itself. */
  ownStyle(element: PreservedSvgElement): ArtworkStyle;
  /** What the style sheets may say of it. */
  sheetStyles(element: PreservedSvgElement): ArtworkStyle[];
}

/** Reads the styles of checked artwork. A rule counts for every element that has the last name of one of its selectors. */
export function readArtworkStyles(root: PreservedSvgElement): ArtworkStyles {
  const elements = withDescendants(root);
  const sheet = elements.flatMap(({ tag, children }) => (tag === 'style' ? children : [])).join('');
  const variables = variablesOf([sheet, ...elements.map(({ attrs }) => attrs.style)].join(';'));
  const variableTime = longestVariable(variables) * 2e-5 + deepestVariable(variables);
  const stylesByName = new Map<string, ArtworkStyle[]>();
  let slowSelectors = 0;
  for (const rule of sheet.split('}').slice(0, -1)) {
    const [selectors, body] = rule.split('{');
    const style = styleOf(declarationsIn(body), variableTime);
    for (const name of new Set(selectors.split(',').map(lastName))) {
      const styles = stylesByName.get(name);
      if (styles) styles.push(style);
      else stylesByName.set(name, [style]);
    }
    slowSelectors += selectors.match(/[+~]|:[\w-]+\(/g)?.length ?? 0;
  }
  return {
    elementCount: elements.length,
    matchingTime: slowSelectors * elements.length ** 2 * 5e-6,
    ownStyle({ attrs }) {
      const attributes = Object.entries(attrs).filter(([name]) => name !== 'style' && !isLinkName(name));
      return styleOf([...attributes, ...declarationsIn(attrs.style)], variableTime);
    },
    sheetStyles({ tag, attrs }) {
      const classes = attrs.class?.split(/\s+/).map((name) => `.${name}`) ?? [];
      const names = new Set(['*', tag, `#${attrs.id}`, ...classes]);
      return Array.from(names, (name) => stylesByName.get(name) ?? []).flat();
    },
  };
}

function withDescendants(element: PreservedSvgElement): PreservedSvgElement[] {
  return [element, ...element.children.flatMap((child) => (typeof child === 'string' ? [] : withDescendants(child)))];
}

/** The check has left nothing but plain declarations with ";" between them. */
function declarationsIn(css = ''): Declaration[] {
  return css.split(';').map((declaration) => {
    const colon = declaration.indexOf(':');
    return [declaration.slice(0, colon), declaration.slice(colon + 1)];
  });
}

/** The class, id or tag that whatever the selector picks must have; "*" when that can't be told. */
function lastName(selector: string): string {
  return /(?:[.#]|(?<![^\s+~]))[^\s.#:[\]()+~*|]+$/.exec(selector.trim())?.[0] ?? '*';
}

function variablesOf(css: string): Declaration[] {
  return css
    .split(/[{}]/)
    .flatMap(declarationsIn)
    .filter(([name]) => name.startsWith('--'));
}

/** At most so many letters stand in a variable once the variables in its value are filled in. */
function longestVariable(variables: Declaration[]): number {
  const longest = variables.reduce((most, [name, value]) => Math.max(most, name.length + 1 + value.length), 0);
  const nested = variables.map(([, value]) => variablesIn(value)).filter((count) => count > 0);
  return nested.reduce((letters, count) => letters * count, longest * (1 + nested.length));
}

/** How many milliseconds functions in each other may take once variables are filled in: each level doubles the time. */
function deepestVariable(variables: Declaration[]): number {
  const levels = new Map<string, number>();
  for (let round = 0; round < mostRounds; round++) {
    let isSettled = true;
    for (const [name, value] of variables) {
      const inside = Array.from(value.matchAll(/var\(\s*(--[\w-]+)/gi), ([, used]) => levels.get(used) ?? 0);
      const level = functionsIn(value) + Math.max(0, ...inside);
      if (level <= (levels.get(name) ?? 0)) continue;
      levels.set(name, level);
      isSettled = false;
    }
    if (isSettled) return 2 ** Math.max(0, ...levels.values()) * 1e-3;
  }
  return Number.MAX_SAFE_INTEGER;
}

/** Variables that fill in each other grow with every round, as they do from element to element. */
const mostRounds = 32;

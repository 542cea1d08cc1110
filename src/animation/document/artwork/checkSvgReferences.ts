/*
 * Walks the tree depth first and, from each element, also into whatever its links and its CSS
 * refer to. An element is walked anew each time something refers to it, because a drawing repeats
 * it too; only the list of its targets is remembered. The walk throws on a cycle, on too many
 * visits or levels, and on an id that no element has.
 */
import { type PreservedSvgElement, referencesInCss } from '#svg';
import type { ElementsById } from './checkSvgTree';
import { isLinkName } from './isAllowedSvgAttribute';

/** Follows every reference as a drawing would, so that a small tree can't unfold into an endless one. */
export function checkSvgReferences(root: PreservedSvgElement, elementsById: ElementsById): void {
  const open = new Set<PreservedSvgElement>();
  const known = new Map<PreservedSvgElement, PreservedSvgElement[]>();
  let visits = 0;

  function visit(element: PreservedSvgElement): void {
    // Open elements are those that the walk is still inside, so meeting one again means a cycle.
    // Doubling is caught by the visits: thirteen groups, each with two `use` of the next and the
    // last with two of a shape, would need 32,765.
    if (++visits > 20_000 || open.size > 64 || open.has(element))
      throw new Error('SVG reference expansion exceeds safe limits.');
    open.add(element);
    for (const target of targetsOf(element)) visit(target);
    for (const child of element.children) if (typeof child !== 'string') visit(child);
    open.delete(element);
  }

  function targetsOf(element: PreservedSvgElement): PreservedSvgElement[] {
    const targets = known.get(element) ?? Array.from(new Set(referencesOf(element)), elementNamed);
    known.set(element, targets);
    return targets;
  }

  function elementNamed(id: string): PreservedSvgElement {
    const element = elementsById.get(id);
    if (!element) throw new Error('Missing local SVG reference.');
    return element;
  }

  visit(root);
}

function referencesOf({ tag, attrs, children }: PreservedSvgElement): string[] {
  const links = Object.entries(attrs).flatMap(([name, value]) =>
    isLinkName(name) && value.startsWith('#') ? [value.slice(1)] : [],
  );
  // What a style sheet refers to counts for its `style` element, not for the elements that its
  // rules pick.
  const css = [...Object.values(attrs), ...(tag === 'style' ? children : [])];
  return [...links, ...css.flatMap((text) => (typeof text === 'string' ? referencesInCss(text) : []))];
}

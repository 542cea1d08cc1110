/*
 * Turns a parsed SVG element into plain objects with a tag, attributes and children, and leaves
 * out or refuses the rest on the way. The walk starts at the root: `copy` judges one element, and
 * `copyChildren` chooses how its content is read and hands child elements back to `copy`. Both
 * share one count of elements and one set of notes. A script or too many elements end the walk
 * with an error, while other losses leave a note or pass in silence.
 */
import { sanitizeSvgCss } from '#animation/document';
import { inertNamespace, type PreservedSvgElement, preservedSvgElements } from '#svg';
import { sanitizeSvgAttributes } from './sanitizeSvgAttributes';

/** A copy of the document without everything that runs, moves by itself or comes from elsewhere. `notes` gets a sentence for each kind of loss. */
export function sanitizeSvgTree(root: Element, notes: Set<string>): PreservedSvgElement {
  let count = 0;

  function copy(element: Element, parent: string, depth: number): PreservedSvgElement[] {
    // An element that is dropped below has been counted already, but its content has not, because
    // the walk doesn't enter it.
    if (++count > 10_000 || depth > 64) throw new Error('SVG nesting or element limit exceeded.');
    const { localName, namespaceURI } = element;
    if (localName === 'script') throw new Error('SVG scripts are not allowed.');
    if (localName === 'foreignObject') {
      notes.add(foreignNote);
      return [];
    }
    // `parent` is the tag that was written, not the one that was read, so a link within a link in
    // text becomes a `tspan` too.
    const tag = localName === 'a' ? (textElements.has(parent) ? 'tspan' : 'g') : localName;
    if (!preservedSvgElements.has(tag) || (namespaceURI && namespaceURI !== inertNamespace)) {
      if (!silentlyDropped.has(tag)) notes.add(activeNote);
      return [];
    }
    return [{ tag, attrs: sanitizeSvgAttributes(element, tag, notes), children: copyChildren(element, tag, depth) }];
  }

  function copyChildren(element: Element, tag: string, depth: number): PreservedSvgElement['children'] {
    if (tag === 'style') return copyStyleSheet(element.textContent ?? '');
    if (tag === 'title' || tag === 'desc') return element.textContent ? [element.textContent] : [];
    if (!textElements.has(tag)) return Array.from(element.children).flatMap((child) => copy(child, tag, depth + 1));
    return Array.from(element.childNodes).flatMap((node): PreservedSvgElement['children'] => {
      if (node instanceof Element) return copy(node, tag, depth + 1);
      return node instanceof Text && node.data ? [node.data] : [];
    });
  }

  function copyStyleSheet(written: string): string[] {
    const sheet = sanitizeSvgCss(written);
    if (sheet !== written.trim()) notes.add('SVG styles were normalized to safe static presentation rules.');
    return sheet ? [sheet] : [];
  }

  return copy(root, '', 0)[0];
}

const textElements = new Set(['text', 'tspan', 'textPath']);
const silentlyDropped = new Set(['metadata', 'namedview']);

const foreignNote =
  'Foreign HTML and backdrop-dependent Figma glass are not vector SVG geometry and were excluded; all SVG shapes are retained.';
const activeNote = 'Scripts, animation, foreign HTML and unsupported active content were excluded from the static SVG.';
